using System;

namespace Engine;

/// <summary>A number of particles that are emitted at once, at a given time in seconds after the system's start.</summary>
[Serializable]
public struct ParticleBurst(float time, ParticleNumber count)
{
    public float time = time;
    public ParticleNumber count = count;
}
