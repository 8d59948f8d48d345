namespace QuenbyCore.Identifiable;

/// <summary>How much of a particle system is saved.</summary>
public enum ControlledParticleSystemStateMode
{
    /// <summary>Only whether it plays.</summary>
    OnOff = 0,

    /// <summary>Also how far its run has come.</summary>
    SimulateTime = 1,

    /// <summary>Also every living particle.</summary>
    StoreParticles = 2,
}
