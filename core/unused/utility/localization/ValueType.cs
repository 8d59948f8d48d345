namespace QuenbyCore.Localization;

/// <summary>What a localised value is.</summary>
public enum ValueType
{
    Text = 0,
}
