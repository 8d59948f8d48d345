using System;

namespace Engine;

/// <summary>Calls the drawing callbacks of all components on an object, including disabled components and inactive objects.</summary>
internal static class DrawCallbacks
{
    public static void Tell(SceneObject target, Callbacks callback, Action<Component> call)
    {
        var components = target.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            // If the whole object is being destroyed, its components still receive the callback, just as they are still notified of being
            // disabled.
            if ((!component.IsDestroyed || target.IsDestroyed) && (CallbackMap.Of(component.GetType()) & callback) != 0)
                Guard.Call(component, call);
        }
    }

    /// <summary>Like <see cref="Tell"/>, but only for enabled components, on a camera's object.</summary>
    public static void TellEnabled(SceneObject target, Callbacks callback, Action<Component> call)
    {
        var components = target.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component.IsActiveAndEnabled && (CallbackMap.Of(component.GetType()) & callback) != 0) Guard.Call(component, call);
        }
    }
}
