/*
 * Delivers a clip event to the components on the source's object by finding, through reflection,
 * the method each component type has for it. Call walks the components and asks Find for a
 * receiver, which Make builds the first time a type meets an event. The static caches are shared
 * by all callers and last until the callback registered with CleanStart empties them.
 */
using System;
using System.Collections.Generic;
using System.Reflection;

namespace Engine;

/// <summary>Calls the component methods for the events of animation clips.</summary>
internal static class ClipEventCalls
{
    /// <summary>
    /// ClipEvent has no equality of its own, so keys compare events by reference. A null value
    /// records that the type has no matching method, which spares repeating the reflection search.
    /// </summary>
    private static readonly Dictionary<(Type, ClipEvent), Receiver?> Receivers = [];
    private static readonly HashSet<ClipEvent> Unheard = [];

    static ClipEventCalls() => CleanStart.Register(static () =>
    {
        Receivers.Clear();
        Unheard.Clear();
    });

    public static void Call(Component source, ClipEvent clipEvent)
    {
        var components = source.Object.ComponentList;
        var isHeard = false;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component.IsDestroyed || Find(component.GetType(), clipEvent) is not { } receiver) continue;
            // Set before the call, so a method that throws still counts as heard and causes no
            // missing-method warning.
            isHeard = true;
            try
            {
                receiver.Call(component);
            }
            catch (Exception error)
            {
                // Catching inside the loop lets the remaining components receive the event.
                EngineLog.Exception(error, component);
            }
        }

        if (!isHeard && Unheard.Add(clipEvent))
            EngineLog.Warning(
                $"An animation clip calls the method {clipEvent.method}, but no component of the animated object has it.", source);
    }

    private static Receiver? Find(Type type, ClipEvent clipEvent)
    {
        if (Receivers.TryGetValue((type, clipEvent), out var known)) return known;
        var receiver = Make(type, clipEvent);
        Receivers.Add((type, clipEvent), receiver);
        return receiver;
    }

    // A separate method, because its closure would otherwise be allocated on every call.
    private static Receiver? Make(Type type, ClipEvent clipEvent) =>
        NamedCalls.Find(type, clipEvent.method, parameter => ArgumentFor(parameter, clipEvent) is not null) is { } method
            ? new Receiver(method, clipEvent) : null;

    /// <summary>
    /// Null means that the parameter type isn't supported, which makes Make's filter reject the
    /// method. For an enum parameter, number 2 becomes the member with value 2.
    /// </summary>
    private static object? ArgumentFor(Type parameter, ClipEvent clipEvent) =>
        parameter == typeof(int) ? clipEvent.number
        : parameter.IsEnum ? Enum.ToObject(parameter, clipEvent.number)
        : parameter == typeof(float) ? clipEvent.value
        : parameter == typeof(string) ? clipEvent.text
        : parameter == typeof(ClipEvent) ? clipEvent
        : null;

    /// <summary>A method that a clip event calls, and its argument, which is boxed only once.</summary>
    private sealed class Receiver(MethodInfo method, ClipEvent clipEvent)
    {
        private readonly MethodInvoker invoker = MethodInvoker.Create(method);
        /// <summary>
        /// Captured once, so later changes to the event's number, value or text don't reach a
        /// cached receiver, unless the method takes the ClipEvent itself.
        /// </summary>
        private readonly object? argument = method.GetParameters() is [var parameter]
            ? ArgumentFor(parameter.ParameterType, clipEvent) : null;

        public void Call(Component component)
        {
            if (argument is null) invoker.Invoke(component);
            else invoker.Invoke(component, argument);
        }
    }
}
