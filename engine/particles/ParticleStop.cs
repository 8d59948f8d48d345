namespace Engine;

/// <summary>What happens to existing particles when a system stops.</summary>
public enum ParticleStop
{
    StopAndClear = 0,

    /// <summary>Existing particles continue until the end of their life.</summary>
    StopEmitting = 1,
}
