using System;

namespace Engine;

/// <summary>Brings events to the components of an object that listen for them: enabled ones, on an active object.</summary>
public static class InterfaceEvents
{
    private static readonly PointerEvent Artificial = new();

    /// <summary>Runs an operation of every listener on an object; false when there is none.</summary>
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

    /// <summary>The object itself or the nearest one above it that has a listener of this kind.</summary>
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

    /// <summary>Tells an object that the pointer has left it, whether or not it was there, so that no highlight stays behind.</summary>
    public static void SendPointerExit(SceneObject? target) =>
        Send<IPointerExitListener, PointerEvent>(target, Artificial, static (listener, data) => listener.OnPointerExit(data));
}
