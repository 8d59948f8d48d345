using System.Collections.Generic;
using Engine;

/// <summary>A pooled burst of particles that returns to the pool when its last particle has disappeared.</summary>
public sealed class OneShotParticles : Component, IPoolable
{
    /// <summary>The particle system to play with its children. Defaults to the one on the same object.</summary>
    public ParticleSystem? targetParticles;

    private readonly List<ParticleSystem> allParticles = [];
    private bool anyParticles;

    /// <summary>Whether the burst was stopped. It then returns to the pool even if no particle has appeared yet.</summary>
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
        // The first particle can appear some time after the start. The burst must not return to the pool before that.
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
