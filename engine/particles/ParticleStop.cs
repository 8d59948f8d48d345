namespace Engine;

/// <summary>What becomes of living particles when a system stops.</summary>
public enum ParticleStop
{
    StopAndClear = 0,

    /// <summary>They live to their end.</summary>
    StopEmitting = 1,
}
