using System;
using Engine;

/// <summary>Shows the highest number of particles that a system has had at the same time.</summary>
public sealed class ParticleCount : Component
{
    public ParticleSystem? particleSystem;
    [ReadOnly] public int maxParticles;

    protected override void OnStart()
    {
        if (!particleSystem.Exists())
            particleSystem = GetInChildren<ParticleSystem>(includeInactive: true) ?? GetInParents<ParticleSystem>();
    }

    protected override void OnFrame()
    {
        if (particleSystem.Exists()) maxParticles = Math.Max(maxParticles, particleSystem.ParticleCount);
    }
}
