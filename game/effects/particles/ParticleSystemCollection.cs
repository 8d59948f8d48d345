using Engine;

/// <summary>Several effects that play as one: the tail of something that flies.</summary>
public sealed class ParticleSystemCollection : Component
{
    public ParticleSystem?[] particleSystems = [];

    public bool IsPlaying => particleSystems.IsAnyPlaying();

    public void Play() => particleSystems.SafePlay();

    /// <summary>Only those in the list; what lies below them goes on.</summary>
    public void Stop()
    {
        foreach (var system in particleSystems)
            if (system.Exists()) system.Stop(withChildren: false, ParticleStop.StopEmitting);
    }
}
