using System;
using Engine;
using QuenbyCore.Rendering;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>
/// Base class that saves whether a renderer is enabled and the changes to its materials, and reports when it becomes visible or invisible.
/// </summary>
public abstract class ControlledRenderer : EnableableStateBehaviour, IControlledRenderer, IController
{
    private ForwarderSlot<BecameInvisibleForwarder> becameInvisible;
    private ForwarderSlot<BecameVisibleForwarder> becameVisible;
    private ForwarderSlot<WillRenderObjectForwarder> willRenderObject;

    public new event Action<SceneObject> OnBecameInvisible
    {
        add => becameInvisible.Ensure(DrawnObject).BecameInvisible += value;
        remove
        {
            if (becameInvisible.Current is { } forwarder) forwarder.BecameInvisible -= value;
            becameInvisible.Release();
        }
    }

    public new event Action<SceneObject> OnBecameVisible
    {
        add => becameVisible.Ensure(DrawnObject).BecameVisible += value;
        remove
        {
            if (becameVisible.Current is { } forwarder) forwarder.BecameVisible -= value;
            becameVisible.Release();
        }
    }

    public event Action<SceneObject> OnWillRenderObject
    {
        add => willRenderObject.Ensure(DrawnObject).WillRenderObject += value;
        remove
        {
            if (willRenderObject.Current is { } forwarder) forwarder.WillRenderObject -= value;
            willRenderObject.Release();
        }
    }

    /// <summary>The first material.</summary>
    public virtual IMaterial? Material => Materials is { Count: > 0 } materials ? materials[0] : null;

    public abstract IMaterialCollection? Materials { get; }
    public abstract object? ControlledObject { get; set; }

    // The object that has the renderer, because the engine raises the visibility events there.
    private SceneObject DrawnObject => (ControlledObject as Component)?.Object ?? Object;

    public abstract bool SetControlledObject(object? controlledObject);
}
