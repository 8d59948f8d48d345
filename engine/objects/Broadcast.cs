using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Calls a callback on all components of active objects, for events that concern the whole program.</summary>
internal static class Broadcast
{
    public static void Send(Action<Component> callback)
    {
        var receivers = new List<Component>();
        Finder.All(receivers);
        foreach (var component in receivers)
            if (component.life.Created && !component.IsDestroyed) Guard.Call(component, callback);
    }
}
