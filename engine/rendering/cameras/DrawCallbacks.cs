using System;

namespace Engine;

/// <summary>Calls every component of an object that wants to hear of drawing, disabled ones and
/// those of inactive objects included.</summary>
internal static class DrawCallbacks
{
    public static void Tell(SceneObject target, Callbacks callback, Action<Component> call)
    {
        var components = target.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            // Where the whole object is ending, its components still hear the last news, as they hear that they are disabled.
            if ((!component.IsDestroyed || target.IsDestroyed) && (CallbackMap.Of(component.GetType()) & callback) != 0)
                Guard.Call(component, call);
        }
    }

    /// <summary>The same for a camera's own components, of which only those hear that are enabled.</summary>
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
