using System;
using System.Collections.Generic;
using System.Reflection;

namespace Engine;

/// <summary>Knows which callbacks a type overrides, so that empty ones cost nothing.</summary>
internal static class CallbackMap
{
    private static readonly Dictionary<Type, Callbacks> Known = [];

    public static Callbacks Of(Type type)
    {
        if (Known.TryGetValue(type, out var callbacks)) return callbacks;
        if (Overrides(type, nameof(Component.OnImmediateDraw))) callbacks |= Callbacks.ImmediateDraw;
        if (Overrides(type, nameof(Component.OnFrame))) callbacks |= Callbacks.Frame;
        if (Overrides(type, nameof(Component.OnPhysicsStep))) callbacks |= Callbacks.PhysicsStep;
        if (Overrides(type, nameof(Component.OnAfterFrame))) callbacks |= Callbacks.AfterFrame;
        if (Overrides(type, nameof(Component.OnStart)) || Overrides(type, nameof(Component.OnStartRoutine))) callbacks |= Callbacks.Start;
        if (Overrides(type, nameof(Component.OnTriggerStay))) callbacks |= Callbacks.Trigger | Callbacks.TriggerStay;
        if (Overrides(type, nameof(Component.OnTriggerEnter)) || Overrides(type, nameof(Component.OnTriggerExit))) callbacks |= Callbacks.Trigger;
        if (Overrides(type, nameof(Component.OnCollisionStay))) callbacks |= Callbacks.Collision | Callbacks.CollisionStay;
        if (Overrides(type, nameof(Component.OnCollisionEnter)) || Overrides(type, nameof(Component.OnCollisionExit))) callbacks |= Callbacks.Collision;
        if (Overrides(type, nameof(Component.OnBecameVisible))) callbacks |= Callbacks.BecameVisible;
        if (Overrides(type, nameof(Component.OnBecameInvisible))) callbacks |= Callbacks.BecameInvisible;
        if (Overrides(type, nameof(Component.OnWillRender))) callbacks |= Callbacks.WillRender;
        if (Overrides(type, nameof(Component.OnPreCull))) callbacks |= Callbacks.PreCull;
        if (Overrides(type, nameof(Component.OnPreRender))) callbacks |= Callbacks.PreRender;
        if (Overrides(type, nameof(Component.OnPostRender))) callbacks |= Callbacks.PostRender;
        if (Overrides(type, nameof(Component.OnRenderImage))) callbacks |= Callbacks.RenderImage;
        if (Overrides(type, nameof(Component.OnAudioFilterRead)))
        {
            callbacks |= Callbacks.AudioFilter;
            AudioFilters.AnyKnown = true;
        }

        Known.Add(type, callbacks);
        return callbacks;
    }

    /// <summary>Whether a type replaces a callback of <see cref="Component"/> by its own.</summary>
    public static bool Overrides(Type type, string callback) =>
        type.GetMethod(callback, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
}
