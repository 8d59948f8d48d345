using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// A pooled burst of particles that all fly in one direction. Their speed changes gradually from a start to an end value.
/// </summary>
public sealed class DirectedParticleBurst : Component, IPoolable
{
    public float startVelocity;
    public float endVelocity;

    /// <summary>Minimum random factor for each particle's speed.</summary>
    public float minimumRandomFactor = 1f;
    public float maximumRandomFactor = 1f;

    public Interpolation velocityInterpolation;

    private readonly RandomSource random = new(0);
    private ParticleSystem? system;
    private Particle[] particles = [];
    private Vector3 direction;
    private bool running;
    private bool particlesObserved;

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

    public void Allocate() => Reset();
    public void Free() => Reset();

    public void Activate(Vector3 direction)
    {
        this.direction = direction;
        running = true;
        system?.PlayNextFrame(this);
    }

    protected override void OnCreated()
    {
        system = GetInChildren<ParticleSystem>(includeInactive: true);
        if (system is null) this.Error("Missing particle system on {0}", Name);
        else particles = new Particle[system.MaxParticles];
    }

    protected override void OnFrame()
    {
        if (!running || !system.Exists()) return;
        var count = system.GetParticles(particles);
        if (count > 0)
        {
            particlesObserved = true;
            for (var i = 0; i < count; i++) Steer(ref particles[i]);
            system.SetParticles(particles.AsSpan(0, count));
        }
        else if (particlesObserved)
        {
            PoolManager.Free(this);
        }
    }

    private void Steer(ref Particle particle)
    {
        // The random factor is derived from the particle's own seed, so that it stays the same in every frame.
        random.Seed((int)particle.RandomSeed);
        var factor = random.Range(minimumRandomFactor, maximumRandomFactor);
        var t = particle.RemainingLifetime > 0f ? (particle.StartLifetime - particle.RemainingLifetime) / particle.RemainingLifetime : 1f;
        particle.Velocity = direction * (factor * Interpolate.Get(startVelocity, endVelocity, t, velocityInterpolation));
    }

    private void Reset()
    {
        if (system.Exists()) system.Stop(withChildren: true, ParticleStop.StopAndClear);
        running = particlesObserved = false;
    }
}
