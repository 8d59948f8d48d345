using Engine;

/// <summary>Blows a gas cloud away from where the wind comes from.</summary>
public sealed class GasWindShadow : Component
{
    public Transform? WindOrigin { get; set; }
}
