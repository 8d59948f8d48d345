namespace QuenbyCore.Identifiable;

/// <summary>The level of detail at which a particle system is saved.</summary>
public enum ControlledParticleSystemStateMode
{
    /// <summary>Saves only whether the system is playing.</summary>
    OnOff = 0,

    /// <summary>Saves the play state and the playback time.</summary>
    SimulateTime = 1,

    /// <summary>Saves the play state, the playback time and each particle.</summary>
    StoreParticles = 2,
}
