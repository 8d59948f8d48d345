using System;
using System.Collections.Generic;
using System.Reflection;

namespace Engine;

/// <summary>Determines which callbacks a component type overrides, because only these are called.</summary>
internal static class CallbackMap
{
    private static readonly Dictionary<string, Callbacks> Meanings = new()
    {
        [nameof(Component.OnStart)] = Callbacks.Start,
        [nameof(Component.OnStartRoutine)] = Callbacks.Start,
        [nameof(Component.OnPhysicsStep)] = Callbacks.PhysicsStep,
        [nameof(Component.OnFrame)] = Callbacks.Frame,
        [nameof(Component.OnAfterFrame)] = Callbacks.AfterFrame,
        [nameof(Component.OnImmediateDraw)] = Callbacks.ImmediateDraw,
        [nameof(Component.OnTriggerEnter)] = Callbacks.Trigger,
        [nameof(Component.OnTriggerStay)] = Callbacks.Trigger | Callbacks.TriggerStay,
        [nameof(Component.OnTriggerExit)] = Callbacks.Trigger,
        [nameof(Component.OnCollisionEnter)] = Callbacks.Collision,
        [nameof(Component.OnCollisionStay)] = Callbacks.Collision | Callbacks.CollisionStay,
        [nameof(Component.OnCollisionExit)] = Callbacks.Collision,
        [nameof(Component.OnControllerHit)] = Callbacks.ControllerHit,
        [nameof(Component.OnBecameVisible)] = Callbacks.BecameVisible,
        [nameof(Component.OnBecameInvisible)] = Callbacks.BecameInvisible,
        [nameof(Component.OnWillRender)] = Callbacks.WillRender,
        [nameof(Component.OnPreCull)] = Callbacks.PreCull,
        [nameof(Component.OnPreRender)] = Callbacks.PreRender,
        [nameof(Component.OnPostRender)] = Callbacks.PostRender,
        [nameof(Component.OnRenderImage)] = Callbacks.RenderImage,
        [nameof(Component.OnAudioFilterRead)] = Callbacks.AudioFilter,
    };

    private static readonly Dictionary<Type, Callbacks> Known = new() { [typeof(Component)] = Callbacks.None };

    public static Callbacks Of(Type type)
    {
        if (Known.TryGetValue(type, out var callbacks)) return callbacks;
        callbacks = Of(type.BaseType!);
        foreach (var method in type.GetMethods(
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            // Only overrides of the callbacks in Component count, not other methods that happen to have the same name.
            if (method.IsVirtual && method.GetBaseDefinition().DeclaringType == typeof(Component))
                callbacks |= Meanings.GetValueOrDefault(method.Name);
        if ((callbacks & Callbacks.AudioFilter) != 0) AudioFilters.AnyKnown = true;
        Known.Add(type, callbacks);
        return callbacks;
    }
}
