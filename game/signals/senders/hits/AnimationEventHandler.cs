using System;
using Engine;

/// <summary>Passes on what the clips of its animated object call out.</summary>
public sealed class AnimationEventHandler : Component
{
    public event Action<ClipEvent>? AnimationEventCallback;

    /// <summary>Listens to the first handler on an object or below it.</summary>
    public static void Subscribe(Transform transform, Action<ClipEvent> handler, Component sender)
    {
        if (transform.GetInChildren<AnimationEventHandler>(includeInactive: true) is { } found) found.AnimationEventCallback += handler;
        else sender.Error("AnimationEventHandler not found on {0}", transform.Name);
    }

    // Clips call both by name.
    public void NewEvent(ClipEvent clipEvent) => AnimationEventCallback.CallEach(clipEvent);
    public void HandleAnimationEvent(ClipEvent clipEvent) => AnimationEventCallback.CallEach(clipEvent);
}
