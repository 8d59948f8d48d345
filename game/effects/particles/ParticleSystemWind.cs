using System;
using System.Collections.Generic;
using Engine;

/// <summary>
/// Switches a cloud of particles on and off. When it is switched off gradually, the remaining particles are blown away from a point.
/// </summary>
public sealed class ParticleSystemWind : Component
{
    /// <summary>Speed in metres per second that a particle gains for each second of its age.</summary>
    public float acceleration;

    /// <summary>The allowed wind directions. If empty, the wind blows straight away from its source.</summary>
    public Vector3[] directionOverrides = [];

    private readonly List<ParticleSystem> cachedParticleSystems = [];
    private Particle[][] particleBuffers = [];
    private HashSet<uint>[] blowParticles = [];
    private Vector3 direction;
    private bool isBlowingAway;

    public void SetParticlesActive(bool active, Vector3 source, bool force)
    {
        direction = GetDirection(source);
        for (var i = 0; i < cachedParticleSystems.Count; i++)
        {
            var system = cachedParticleSystems[i];
            if (!system.Exists()) continue;
            if (active)
            {
                if (force) system.PreWarm();
                system.Play(withChildren: true);
                continue;
            }

            system.Stop(withChildren: true, force ? ParticleStop.StopAndClear : ParticleStop.StopEmitting);
            if (!force) Remember(i);
        }

        if (!active) isBlowingAway = !force;
    }

    protected override void OnCreated()
    {
        GetAllInChildren(cachedParticleSystems, includeInactive: true);
        particleBuffers = new Particle[cachedParticleSystems.Count][];
        blowParticles = new HashSet<uint>[cachedParticleSystems.Count];
        for (var i = 0; i < particleBuffers.Length; i++)
            (particleBuffers[i], blowParticles[i]) = (new Particle[cachedParticleSystems[i].MaxParticles], []);
        for (var i = 0; i < directionOverrides.Length; i++) directionOverrides[i] = directionOverrides[i].Normalized;
    }

    protected override void OnFrame()
    {
        if (!isBlowingAway || direction == Vector3.Zero) return;
        isBlowingAway = false;
        for (var i = 0; i < cachedParticleSystems.Count; i++)
            if (cachedParticleSystems[i].Exists()) isBlowingAway |= Blow(i);
    }

    /// <summary>Moves the particles that existed when the wind started. Returns whether any of them are left.</summary>
    private bool Blow(int index)
    {
        var system = cachedParticleSystems[index];
        var particles = particleBuffers[index];
        var blown = system.Space == ParticleSpace.World ? direction : Transform.Rotation * direction;
        var isAnyAlive = false;
        var count = system.GetParticles(particles);
        for (var i = 0; i < count; i++)
        {
            ref var particle = ref particles[i];
            if (!blowParticles[index].Contains(particle.RandomSeed)) continue;
            particle.Velocity = blown * (acceleration * (particle.StartLifetime - particle.RemainingLifetime));
            isAnyAlive |= particle.RemainingLifetime > 0f;
        }

        system.SetParticles(particles.AsSpan(0, count));
        return isAnyAlive;
    }

    private void Remember(int index)
    {
        blowParticles[index].Clear();
        var count = cachedParticleSystems[index].GetParticles(particleBuffers[index]);
        for (var i = 0; i < count; i++) blowParticles[index].Add(particleBuffers[index][i].RandomSeed);
    }

    private Vector3 GetDirection(Vector3 source)
    {
        var away = (Transform.Position - source).Normalized;
        if (directionOverrides.Length == 0) return away;
        var best = directionOverrides[0];
        foreach (var allowed in directionOverrides)
            if (Vector3.Dot(allowed, away) > Vector3.Dot(best, away)) best = allowed;
        return best;
    }
}
