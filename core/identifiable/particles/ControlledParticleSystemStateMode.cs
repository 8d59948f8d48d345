namespace QuenbyCore.Identifiable;

/// <summary>The level of detail at which a particle system is saved.</summary>
public enum ControlledParticleSystemStateMode
{
    /// <summary>Saves only whether the system is playing.</summary>
    OnOff = 0,

    /// <summary>Saves whether the system is playing, and its playback time.</summary>
    SimulateTime = 1,

    /// <summary>Saves whether the system is playing, its playback time, and each particle.</summary>
    StoreParticles = 2,
}
