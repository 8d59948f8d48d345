/*
 * Wraps one particle system so that it can be played, paused, stopped and inspected without
 * affecting its child systems. Play, Pause and Stop forward to the engine and then record the
 * request in PlayState, which OnCreated initializes and which saving and loading also use.
 * Replacing the system through ControlledObject discards the cached material collection. Collision
 * and trigger events go through forwarders, which are requested when a handler is added and
 * released when one is removed.
 */
using System;
using Engine;
using QuenbyCore.Rendering;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Controls a particle system without its children, and saves it at the configured level of detail.</summary>
public sealed partial class ControlledParticleSystem : ControlledRenderer, IControlledParticleSystem
{
    /// <summary>
    /// Playback, Enabled, Time and IsAlive need an assigned system. Adding event handlers,
    /// ParticleSystemRenderer and ControlledObject also work without one.
    /// </summary>
    public ParticleSystem? particleSystem;
    /// <summary>
    /// Saves don't record this mode, so they must be loaded with the same mode and the same
    /// storedParticleProperties. OnOff writes just three flags; the other modes add the time, and
    /// StoreParticles also the particles, if the system is alive.
    /// </summary>
    public ControlledParticleSystemStateMode stateMode;

    /// <summary>
    /// The particle properties that are saved in the mode <see cref="ControlledParticleSystemStateMode.StoreParticles"/>.
    /// </summary>
    public ParticleProperty storedParticleProperties;

    private RendererMaterialCollection? materialCollection;
    private ForwarderSlot<ParticleCollisionForwarder> particleCollision;
    private ForwarderSlot<ParticleTriggerForwarder> particleTrigger;

    public new event Action<SceneObject, SceneObject> OnParticleCollision
    {
        // The forwarder belongs on the particle system's object, which may differ from the object
        // of this component. Without a particle system, this component's own object is used.
        add => particleCollision.Ensure(particleSystem.OrNull()?.Object ?? Object).ParticleCollision += value;
        remove
        {
            if (particleCollision.Current is { } forwarder) forwarder.ParticleCollision -= value;
            particleCollision.Release();
        }
    }

    public new event Action<SceneObject> OnParticleTrigger
    {
        add => particleTrigger.Ensure(particleSystem.OrNull()?.Object ?? Object).ParticleTrigger += value;
        remove
        {
            if (particleTrigger.Current is { } forwarder) forwarder.ParticleTrigger -= value;
            particleTrigger.Release();
        }
    }

    /// <summary>Whether the particles are rendered.</summary>
    [InvokableVariable(VariableAccess.ReadWrite, "Enabled", "If true, this particle system will be rendered, if false it will not")]
    public override bool Enabled
    {
        get => particleSystem!.Renderer.Enabled;
        set => particleSystem!.Renderer.Enabled = value;
    }

    public ParticleRenderer? ParticleSystemRenderer => particleSystem.OrNull()?.Renderer;

    /// <summary>
    /// Built on first access and then reused. Without a renderer, the result is the cached
    /// collection, or null if none has been built.
    /// </summary>
    public override IMaterialCollection? Materials =>
        ParticleSystemRenderer is { } renderer ? materialCollection ??= new RendererMaterialCollection(renderer) : materialCollection;

    /// <summary>Seconds since the particle system started to play.</summary>
    [InvokableVariable(VariableAccess.ReadWrite, "Time", "Playback position in seconds")]
    public float Time
    {
        get => particleSystem!.Time;
        set => particleSystem!.Time = value;
    }

    /// <summary>Whether the system is emitting or still has particles.</summary>
    [InvokableVariable(VariableAccess.Read, "Is Alive",
        "False if the particle system is done emitting particles and all particles are dead, true if this is not the case")]
    public bool IsAlive => particleSystem!.IsAlive(withChildren: false);

    /// <summary>The last requested state, whether or not particles still exist.</summary>
    [InvokableVariable(VariableAccess.Read, "Play State", "The current state of the particle system (stopped, paused, playing)")]
    public PlayState PlayState { get; private set; }

    /// <summary>The controlled particle system; null if an object of another type has been assigned.</summary>
    public override object? ControlledObject
    {
        get => particleSystem.OrNull();
        set
        {
            particleSystem = (value as ParticleSystem).OrNull();
            // The cached collection wraps the renderer of the previous system, so Materials must
            // build a new one.
            materialCollection = null;
        }
    }

    public override bool SetControlledObject(object? controlledObject)
    {
        // Rejects a live object of another type and keeps the current system. A value that isn't
        // alive passes, so that the reference can be cleared.
        if (Liveness.IsAlive(controlledObject) && controlledObject is not ParticleSystem) return false;
        ControlledObject = controlledObject;
        return true;
    }

    [InvokableMethod("Play", "Starts the particle system")]
    public void Play()
    {
        particleSystem!.Play(withChildren: false);
        // Nothing resets this when an effect ends by itself: a finished effect without a loop
        // still has the state Playing, while IsAlive is false.
        PlayState = PlayState.Playing;
    }

    [InvokableMethod("Pause", "Pauses the system so no new particles are emitted and the existing particles are not updated")]
    public void Pause()
    {
        particleSystem!.Pause(withChildren: false);
        PlayState = PlayState.Paused;
    }

    /// <summary>Stops emitting. Existing particles continue.</summary>
    [InvokableMethod("Stop", "Stops emitting particles")]
    public void Stop()
    {
        particleSystem!.Stop(withChildren: false);
        PlayState = PlayState.Stopped;
    }

    [InvokableMethod("Clear", "Remove all particles in the particle system")]
    public void Clear() => particleSystem!.Clear(withChildren: false);

    public void Emit(int count) => particleSystem!.Emit(count);
    /// <summary>
    /// Leaves PlayState unchanged. SetState therefore calls Enter afterwards to apply and record
    /// the saved state.
    /// </summary>
    public void Simulate(float t, bool restart, bool fixedTimeStep) =>
        particleSystem!.Simulate(t, withChildren: false, restart, fixedTimeStep);

    protected override void OnReset() => particleSystem = Get<ParticleSystem>();
    /// <summary>
    /// The pattern also fails for a missing or destroyed system, so the state is then Stopped.
    /// </summary>
    protected override void OnCreated() =>
        PlayState = particleSystem is { IsDestroyed: false, PlayOnCreation: true } ? PlayState.Playing : PlayState.Stopped;
}
