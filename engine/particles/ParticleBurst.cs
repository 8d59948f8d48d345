using System;

namespace Engine;

/// <summary>Many particles at once, at a time after the system's start.</summary>
[Serializable]
public struct ParticleBurst(float time, ParticleNumber count)
{
    public float time = time;
    public ParticleNumber count = count;
}
