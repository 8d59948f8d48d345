using System;

namespace Engine;

/// <summary>Particles emitted at once, at a time in seconds after the system's start.</summary>
[Serializable]
public struct ParticleBurst(float time, ParticleNumber count)
{
    public float time = time;
    public ParticleNumber count = count;
}
