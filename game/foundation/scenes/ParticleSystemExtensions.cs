using Engine;

/// <summary>Plays and stops particles that may be missing.</summary>
public static class ParticleSystemExtensions
{
    public static bool SafePlay(this ParticleSystem? particles, bool withChildren = true)
    {
        if (!particles.Exists()) return false;
        particles.Play(withChildren);
        return true;
    }

    /// <summary>Plays them all; true when there was one.</summary>
    public static bool SafePlay(this ParticleSystem?[]? systems, bool withChildren = true)
    {
        var anyPlayed = false;
        foreach (var particles in systems ?? []) anyPlayed |= particles.SafePlay(withChildren);
        return anyPlayed;
    }

    /// <summary>No new particles come; those that live go on.</summary>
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

    /// <summary>As if it had run for long.</summary>
    public static void PreWarm(this ParticleSystem particles) =>
        particles.Simulate(particles.StartLifetime.max, withChildren: true, restart: true, fixedSteps: true);
}
