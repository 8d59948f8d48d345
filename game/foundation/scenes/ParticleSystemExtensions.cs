using Engine;

/// <summary>Plays and stops particle systems that may be null or destroyed.</summary>
public static class ParticleSystemExtensions
{
    public static bool SafePlay(this ParticleSystem? particles, bool withChildren = true)
    {
        if (!particles.Exists()) return false;
        particles.Play(withChildren);
        return true;
    }

    /// <summary>Plays all particle systems. Returns whether there was any.</summary>
    public static bool SafePlay(this ParticleSystem?[]? systems, bool withChildren = true)
    {
        var anyPlayed = false;
        foreach (var particles in systems ?? []) anyPlayed |= particles.SafePlay(withChildren);
        return anyPlayed;
    }

    /// <summary>
    /// Stops emitting particles. Existing particles remain until they expire. Returns false if the particle system is null or destroyed.
    /// </summary>
    public static bool SafeStop(this ParticleSystem? particles, bool withChildren = true)
    {
        if (!particles.Exists()) return false;
        particles.Stop(withChildren);
        return true;
    }

    public static bool SafeStop(this ParticleSystem?[]? systems, bool withChildren = true)
    {
        var anyStopped = false;
        foreach (var particles in systems ?? []) anyStopped |= particles.SafeStop(withChildren);
        return anyStopped;
    }

    public static bool IsAnyPlaying(this ParticleSystem?[]? systems)
    {
        foreach (var particles in systems ?? [])
            if (particles is { IsDestroyed: false, IsPlaying: true }) return true;
        return false;
    }

    /// <summary>Simulates the particle system until it looks as if it had been playing for a long time.</summary>
    public static void PreWarm(this ParticleSystem particles) =>
        particles.Simulate(particles.StartLifetime.max, withChildren: true, restart: true, fixedSteps: true);
}
