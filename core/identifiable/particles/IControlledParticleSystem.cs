using System;
using Engine;

namespace QuenbyCore.Identifiable;

/// <summary>A particle system without those below it.</summary>
public interface IControlledParticleSystem
{
    PlayState PlayState { get; }
    bool IsAlive { get; }
    event Action<SceneObject, SceneObject> OnParticleCollision;
    event Action<SceneObject> OnParticleTrigger;
    void Emit(int count);
    void Pause();
    void Play();
    void Simulate(float t, bool restart, bool fixedTimeStep);
    void Stop();
    void Clear();
}
