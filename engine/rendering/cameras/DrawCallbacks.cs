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
            // A component that was destroyed individually is skipped. If its whole object is being destroyed, it still receives the
            // callback, as it does when it is disabled.
            if ((!component.IsDestroyed || target.IsDestroyed) && (CallbackMap.Of(component.GetType()) & callback) != 0)
                Guard.Call(component, call);
        }
    }

    /// <summary>
    /// Calls a drawing callback of the components on a camera's object. Unlike <see cref="Tell"/>, skips disabled components.
    /// </summary>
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
