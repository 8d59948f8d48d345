using System;
using System.Collections;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>A piece of behaviour on a scene object. The engine calls the operations that a subclass overrides, and only those.</summary>
public abstract class Component : EngineObject
{
    internal ComponentLife life = new();
    private SceneObject? owner;
    private bool enabled = true;

    /// <summary>The object that carries this component. It answers until the end of the frame in which one of them is destroyed.</summary>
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

    /// <summary>The component's own switch. Frame callbacks also need its object to be active.</summary>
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

    // Life, in the order in which it is called.

    /// <summary>Once, when first active in the hierarchy, also when disabled; all fields are filled.</summary>
    protected internal virtual void OnCreated()
    {
    }

    protected internal virtual void OnEnabled()
    {
    }

    /// <summary>Once, before the first frame or physics step in which the component is active and enabled.</summary>
    protected internal virtual void OnStart()
    {
    }

    /// <summary>A start that waits: run as a routine right after <see cref="OnStart"/>.</summary>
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

    /// <summary>Once, at the end of the frame in which the component was destroyed, if it had been created.</summary>
    protected internal virtual void OnDestroyed()
    {
    }

    protected internal virtual void OnFocusChanged(bool hasFocus)
    {
    }

    protected internal virtual void OnQuit()
    {
    }

    // Hierarchy.

    protected internal virtual void OnChildrenChanged()
    {
    }

    protected internal virtual void OnParentChanged()
    {
    }

    /// <summary>The rectangle of this interface object has another width or height.</summary>
    protected internal virtual void OnSizeChanged()
    {
    }

    // Contacts.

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

    /// <summary>The character controller on this object has met a surface in its latest move.</summary>
    protected internal virtual void OnControllerHit(ControllerHit hit)
    {
    }

    protected internal virtual void OnParticleCollision(SceneObject other)
    {
    }

    protected internal virtual void OnParticleTrigger()
    {
    }

    // Animation.

    /// <summary>The animator on this object has worked out its root motion; whoever wants it applies it.</summary>
    protected internal virtual void OnAnimatorMove()
    {
    }

    protected internal virtual void OnAnimatorIK(int layer)
    {
    }

    // Drawing.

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

    /// <summary>The immediate-mode pass, once a frame after everything else has been drawn.</summary>
    protected internal virtual void OnImmediateDraw()
    {
    }

    /// <summary>A block of sound passes; called on the mixing thread.</summary>
    protected internal virtual void OnAudioFilterRead(float[] samples, int channels)
    {
    }

    // The workshop calls these two while it builds content; the game never does.

    /// <summary>Finds what the component usually needs on its own object, when it is first added.</summary>
    protected internal virtual void OnReset()
    {
    }

    /// <summary>Clamps and derives values once the fields have been set.</summary>
    protected internal virtual void OnEdited()
    {
    }

    // Lookups, the same as on the object.

    public T? Get<T>() where T : class => Object.Get<T>();
    public bool TryGet<T>([NotNullWhen(true)] out T? component) where T : class => Object.TryGet(out component);
    public void GetAll<T>(List<T> results) where T : class => Object.GetAll(results);
    public T? GetInParents<T>(bool includeInactive = false) where T : class => Object.GetInParents<T>(includeInactive);
    public T? GetInChildren<T>(bool includeInactive = false) where T : class => Object.GetInChildren<T>(includeInactive);
    public void GetAllInChildren<T>(List<T> results, bool includeInactive = false) where T : class =>
        Object.GetAllInChildren(results, includeInactive);

    // Routines.

    /// <summary>Runs a routine on this component: its first part at once, the rest frame by frame.</summary>
    public Routine? StartRoutine(IEnumerator routine) => Routines.Start(this, routine);
    public void StopRoutine(Routine? routine) => Routines.Stop(routine);
    public void StopAllRoutines() => Routines.StopAll(this);

    public override void Destroy() => Destruction.Mark(this);

    /// <summary>True once the destruction has been carried out.</summary>
    internal bool IsGone => IsDestroyed && owner is null;

    internal void MarkDestroyed()
    {
        IsDestroyed = true;
        life.RunsFrom = ComponentLife.Never;
    }

    /// <summary>The last step of the end: whoever still holds the component no longer holds its object and scene.</summary>
    internal virtual void Leave() => owner = null;

    // Apart, so that asking for the object stays small enough to cost nothing.
    private SceneObject ThrowWithoutObject() =>
        throw new ObjectDisposedException(GetType().Name, "The component has been destroyed, or is still being constructed.");
}
