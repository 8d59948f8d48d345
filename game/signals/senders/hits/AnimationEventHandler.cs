using System;
using Engine;

/// <summary>Reports the events in the animation clips of its object.</summary>
public sealed class AnimationEventHandler : Component
{
    public event Action<ClipEvent>? AnimationEventCallback;

    /// <summary>Subscribes to the first handler on an object or its children.</summary>
    public static void Subscribe(Transform transform, Action<ClipEvent> handler, Component sender)
    {
        if (transform.GetInChildren<AnimationEventHandler>(includeInactive: true) is { } found) found.AnimationEventCallback += handler;
        else sender.Error("AnimationEventHandler not found on {0}", transform.Name);
    }

    // Animation clips call these two methods by name.
    public void NewEvent(ClipEvent clipEvent) => AnimationEventCallback.CallEach(clipEvent);
    public void HandleAnimationEvent(ClipEvent clipEvent) => AnimationEventCallback.CallEach(clipEvent);
}
