/*
 * Offers playback, emission and particle events of a single particle system; PlayState and IsAlive
 * can differ, because existing particles outlive a call to Stop.
 */
using System;
using Engine;

namespace QuenbyCore.Identifiable;

/// <summary>A particle system that is controlled without its children.</summary>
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
