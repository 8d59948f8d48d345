using Engine;

/// <summary>The gauge of hearts.</summary>
public sealed class HealthBarUI : Component
{
    /// <summary>Where the gauge's top lies in the level.</summary>
    public Transform? worldSpacePoint;

    /// <summary>Sends an orb into the gauge.</summary>
    public void RegisterOrb(HealthOrb orb)
    {
    }
}
