using System;

namespace Engine;

/// <summary>Sends events to an object's components, if these are enabled and the object is active.</summary>
public static class InterfaceEvents
{
    private static readonly PointerEvent Artificial = new();

    /// <summary>Calls an operation on each listener of an object. Returns false if there is no listener.</summary>
    public static bool Send<TListener, TEvent>(SceneObject? target, TEvent data, Action<TListener, TEvent> operation)
        where TListener : class
    {
        if (!target.Exists() || !target.ActiveInHierarchy) return false;
        var heard = false;
        for (var i = 0; i < target.Components.Count; i++)
        {
            var component = target.Components[i];
            if (component is not TListener listener || !component.IsActiveAndEnabled) continue;
            heard = true;
            try
            {
                operation(listener, data);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, component);
            }
        }

        return heard;
    }

    /// <summary>Returns the object itself or its nearest parent with a listener of the given type, or null.</summary>
    public static SceneObject? FindListener<TListener>(SceneObject? from) where TListener : class
    {
        for (var at = from.OrNull(); at is not null; at = at.Transform.Parent?.Object)
        {
            if (!at.ActiveInHierarchy) continue;
            for (var i = 0; i < at.Components.Count; i++)
                if (at.Components[i] is TListener && at.Components[i].IsActiveAndEnabled) return at;
        }

        return null;
    }

    /// <summary>
    /// Notifies an object that the mouse pointer has left it, even if the pointer wasn't there. This removes a remaining highlight.
    /// </summary>
    public static void SendPointerExit(SceneObject? target) =>
        Send<IPointerExitListener, PointerEvent>(target, Artificial, static (listener, data) => listener.OnPointerExit(data));
}
