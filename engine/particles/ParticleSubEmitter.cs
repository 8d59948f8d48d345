using System;

namespace Engine;

/// <summary>Another particle system that emits at the position of a particle when a certain event occurs.</summary>
[Serializable]
public struct ParticleSubEmitter(ParticleSystem system, ParticleMoment moment, int count = 1)
{
    public ParticleSystem? system = system;
    public ParticleMoment moment = moment;

    /// <summary>Particles per event.</summary>
    public int count = count;
}
