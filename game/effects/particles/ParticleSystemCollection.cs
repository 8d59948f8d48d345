using Engine;

/// <summary>Plays several particle systems together, for example the tail of a flying object.</summary>
public sealed class ParticleSystemCollection : Component
{
    public ParticleSystem?[] particleSystems = [];

    public bool IsPlaying => particleSystems.IsAnyPlaying();

    public void Play() => particleSystems.SafePlay();

    /// <summary>Stops the particle systems in the list, but not their children.</summary>
    public void Stop()
    {
        foreach (var system in particleSystems)
            if (system.Exists()) system.Stop(withChildren: false, ParticleStop.StopEmitting);
    }
}
