using System.Collections.Generic;
using Engine;

/// <summary>A burst from the pool: placed, played, and gone by itself once its last particle has died.</summary>
public sealed class OneShotParticles : Component, IPoolable
{
    /// <summary>With all systems below it; the one on the same object, unless another is set.</summary>
    public ParticleSystem? targetParticles;

    private readonly List<ParticleSystem> allParticles = [];
    private bool anyParticles;

    /// <summary>Stopped before its first particle, it goes home at once.</summary>
    private bool isStopped;

    public Vector3 Position
    {
        get => Transform.Position;
        set => Transform.Position = value;
    }

    public Quaternion Rotation
    {
        get => Transform.Rotation;
        set => Transform.Rotation = value;
    }

    public Vector3 Forward
    {
        get => Transform.Forward;
        set => Transform.Rotation = Quaternion.LookRotation(value);
    }

    public bool IsPlaying
    {
        get
        {
            foreach (var system in allParticles)
                if (system.Exists() && system.IsPlaying) return true;
            return false;
        }
    }

    public void Allocate() => Reset();
    public void Free() => Reset();

    public void Play()
    {
        foreach (var system in allParticles)
            if (system.Exists()) system.Play(withChildren: false);
        anyParticles = isStopped = false;
    }

    public void Stop()
    {
        Reset();
        isStopped = true;
    }

    protected override void OnCreated()
    {
        if (!targetParticles.Exists()) targetParticles = Get<ParticleSystem>();
        if (!targetParticles.Exists())
        {
            this.Error("Missing particle system on {0}", Name);
            return;
        }

        targetParticles.GetAllInChildren(allParticles, includeInactive: true);
        foreach (var system in allParticles)
        {
            if (system.Loop) this.Warning("A Particle system of {0} is set to loop.", Name);
            if (system.PlayOnCreation) this.Warning("A Particle system of {0} is set to play on awake.", Name);
            system.Loop = system.PlayOnCreation = false;
        }
    }

    protected override void OnFrame()
    {
        // One that has been started may take its time until the first particle comes.
        if (!isStopped && !anyParticles && !(anyParticles = HasParticles())) return;
        if (!IsPlaying) PoolManager.Free(this);
    }

    private bool HasParticles()
    {
        foreach (var system in allParticles)
            if (system.Exists() && system.ParticleCount > 0) return true;
        return false;
    }

    private void Reset()
    {
        foreach (var system in allParticles)
            if (system.Exists()) system.Stop(withChildren: false, ParticleStop.StopAndClear);
        anyParticles = isStopped = false;
    }
}
