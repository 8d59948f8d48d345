namespace QuenbyCore.Localization;

/// <summary>The type of a localized value.</summary>
public enum ValueType
{
    Text = 0,
}
