using System;
using Engine;

/// <summary>Shows whoever tunes a system how many particles it has had at once.</summary>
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
