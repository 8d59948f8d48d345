using Engine;

/// <summary>How the hero looks after all that he has been through.</summary>
public sealed class PlayerAppearance : Component, IStateClearable
{
    /// <summary>The ways on which orbs fly to him.</summary>
    public OrbPaths? orbPickupPaths;

    public PlayerGlow? glow;

    public void ClearState()
    {
    }
}
