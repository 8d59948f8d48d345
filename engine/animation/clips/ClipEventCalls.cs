using System;
using System.Collections.Generic;
using System.Reflection;

namespace Engine;

/// <summary>Brings clip events to the components that have a method of their name.</summary>
internal static class ClipEventCalls
{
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
            isHeard = true;
            try
            {
                receiver.Call(component);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, component);
            }
        }

        if (!isHeard && Unheard.Add(clipEvent)) EngineLog.Warning($"No component of {source.Name} has the method {clipEvent.method}, which a clip calls.", source);
    }

    private static Receiver? Find(Type type, ClipEvent clipEvent)
    {
        if (Receivers.TryGetValue((type, clipEvent), out var known)) return known;
        Receiver? receiver = null;
        for (var at = type; at != typeof(Component) && receiver is null; at = at.BaseType!)
            foreach (var method in at.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (method.Name == clipEvent.method && Receiver.TryMake(method, clipEvent) is { } made) receiver ??= made;
        Receivers.Add((type, clipEvent), receiver);
        return receiver;
    }

    /// <summary>A method with its argument, boxed once.</summary>
    private sealed class Receiver(MethodInvoker invoker, bool takesArgument, object? argument)
    {
        public static Receiver? TryMake(MethodInfo method, ClipEvent clipEvent)
        {
            var parameters = method.GetParameters();
            if (parameters.Length == 0) return new Receiver(MethodInvoker.Create(method), false, null);
            if (parameters.Length > 1 || method.IsGenericMethod) return null;
            var type = parameters[0].ParameterType;
            object? argument = type == typeof(int) ? clipEvent.number
                : type.IsEnum ? Enum.ToObject(type, clipEvent.number)
                : type == typeof(float) ? clipEvent.value
                : type == typeof(string) ? clipEvent.text
                : type == typeof(ClipEvent) ? clipEvent
                : null;
            return argument is null ? null : new Receiver(MethodInvoker.Create(method), true, argument);
        }

        public void Call(Component component)
        {
            if (takesArgument) invoker.Invoke(component, argument);
            else invoker.Invoke(component);
        }
    }
}
