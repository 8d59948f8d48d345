using System;
using System.Collections;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>Base class of components, which give scene objects their behaviour. Only overridden callbacks are called.</summary>
public abstract class Component : EngineObject
{
    internal ComponentLife life = new();
    private SceneObject? owner;
    private bool enabled = true;

    /// <summary>The component's object. Available until the end of the frame in which either is destroyed.</summary>
    public SceneObject Object
    {
        get => owner ?? ThrowWithoutObject();
        internal set => owner = value;
    }

    public Transform Transform => Object.Transform;

    public override string Name
    {
        get => owner?.Name ?? "";
        set => Object.Name = value;
    }

    /// <summary>Whether the component is enabled. Frame callbacks also require an active object.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            Activation.Refresh(this);
        }
    }

    public bool IsActiveAndEnabled => enabled && !IsDestroyed && Object.ActiveInHierarchy;

    // Lifecycle callbacks, in calling order.

    /// <summary>
    /// Called once when the object is first active in the hierarchy, even if the component is disabled. All fields have been set.
    /// </summary>
    protected internal virtual void OnCreated()
    {
    }

    protected internal virtual void OnEnabled()
    {
    }

    /// <summary>Called once, before the first frame or physics step in which the component is active and enabled.</summary>
    protected internal virtual void OnStart()
    {
    }

    /// <summary>Returns a coroutine that is started right after <see cref="OnStart"/>, or null.</summary>
    protected internal virtual IEnumerator? OnStartRoutine() => null;

    protected internal virtual void OnPhysicsStep()
    {
    }

    protected internal virtual void OnFrame()
    {
    }

    protected internal virtual void OnAfterFrame()
    {
    }

    protected internal virtual void OnDisabled()
    {
    }

    /// <summary>
    /// Called once at the end of the frame in which the component was destroyed, but only if <see cref="OnCreated"/> was called.
    /// </summary>
    protected internal virtual void OnDestroyed()
    {
    }

    protected internal virtual void OnFocusChanged(bool hasFocus)
    {
    }

    protected internal virtual void OnQuit()
    {
    }

    // Hierarchy callbacks.

    protected internal virtual void OnChildrenChanged()
    {
    }

    protected internal virtual void OnParentChanged()
    {
    }

    /// <summary>Called when the width or height of the object's rectangle has changed.</summary>
    protected internal virtual void OnSizeChanged()
    {
    }

    // Collision callbacks.

    protected internal virtual void OnTriggerEnter(Collider other)
    {
    }

    protected internal virtual void OnTriggerStay(Collider other)
    {
    }

    protected internal virtual void OnTriggerExit(Collider other)
    {
    }

    protected internal virtual void OnCollisionEnter(Collision collision)
    {
    }

    protected internal virtual void OnCollisionStay(Collision collision)
    {
    }

    protected internal virtual void OnCollisionExit(Collision collision)
    {
    }

    /// <summary>Called when the character controller on this object has met a surface in its latest move.</summary>
    protected internal virtual void OnControllerHit(ControllerHit hit)
    {
    }

    protected internal virtual void OnParticleCollision(SceneObject other)
    {
    }

    protected internal virtual void OnParticleTrigger()
    {
    }

    // Animation callbacks.

    /// <summary>Called when the animator on this object has calculated its root motion, which the component can apply.</summary>
    protected internal virtual void OnAnimatorMove()
    {
    }

    protected internal virtual void OnAnimatorIK(int layer)
    {
    }

    // Drawing callbacks.

    protected internal virtual void OnBecameVisible()
    {
    }

    protected internal virtual void OnBecameInvisible()
    {
    }

    protected internal virtual void OnWillRender()
    {
    }

    protected internal virtual void OnPreCull()
    {
    }

    protected internal virtual void OnPreRender()
    {
    }

    protected internal virtual void OnPostRender()
    {
    }

    protected internal virtual void OnRenderImage(RenderTexture source, RenderTexture? destination)
    {
    }

    /// <summary>Called once per frame after everything else has been drawn.</summary>
    protected internal virtual void OnImmediateDraw()
    {
    }

    /// <summary>Processes a block of interleaved samples. Called on the mixing thread.</summary>
    protected internal virtual void OnAudioFilterRead(float[] samples, int channels)
    {
    }

    // Callbacks of the content build, never called in the game.

    /// <summary>Called when the component is first added, to find other components on the same object.</summary>
    protected internal virtual void OnReset()
    {
    }

    /// <summary>Called after the fields have been set. Can correct invalid values and calculate derived ones.</summary>
    protected internal virtual void OnEdited()
    {
    }

    // Searches for components of the object.

    public T? Get<T>() where T : class => Object.Get<T>();
    public bool TryGet<T>([NotNullWhen(true)] out T? component) where T : class => Object.TryGet(out component);
    public void GetAll<T>(List<T> results) where T : class => Object.GetAll(results);
    public T? GetInParents<T>(bool includeInactive = false) where T : class => Object.GetInParents<T>(includeInactive);
    public T? GetInChildren<T>(bool includeInactive = false) where T : class => Object.GetInChildren<T>(includeInactive);
    public void GetAllInChildren<T>(List<T> results, bool includeInactive = false) where T : class =>
        Object.GetAllInChildren(results, includeInactive);

    // Coroutines.

    /// <summary>Starts a coroutine. Its first step runs immediately, the others in later frames.</summary>
    public Routine? StartRoutine(IEnumerator routine) => Routines.Start(this, routine);
    public void StopRoutine(Routine? routine) => Routines.Stop(routine);
    public void StopAllRoutines() => Routines.StopAll(this);

    public override void Destroy() => Destruction.Mark(this);

    /// <summary>Whether the component is destroyed and no longer refers to its object.</summary>
    internal bool IsGone => IsDestroyed && owner is null;

    internal void MarkDestroyed()
    {
        IsDestroyed = true;
        life.RunsFrom = ComponentLife.Never;
    }

    /// <summary>
    /// Removes the reference to the object, so that remaining references to the component don't keep the scene in memory.
    /// </summary>
    internal virtual void Leave() => owner = null;

    // A separate method, so that the Object property stays small enough to be inlined.
    private SceneObject ThrowWithoutObject() =>
        throw new ObjectDisposedException(GetType().Name,
            "The component has no object, because it has been destroyed or its constructor is still running.");
}
