using System;

namespace Engine;

/// <summary>A system that emits at the place of another system's particles.</summary>
[Serializable]
public struct ParticleSubEmitter(ParticleSystem system, ParticleMoment moment, int count = 1)
{
    public ParticleSystem? system = system;
    public ParticleMoment moment = moment;

    /// <summary>How many particles it emits each time.</summary>
    public int count = count;
}
