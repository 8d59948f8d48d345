using System.Collections.Generic;

namespace Engine;

/// <summary>The one object of the interface that the player's menu actions go to.</summary>
public static class Selection
{
    /// <summary>Objects that hand the selection to one another for ever are a fault in the menu, not a reason to stand still.</summary>
    private const int MostInARow = 50;

    private static readonly List<SceneObject?> requests = [];
    private static readonly InterfaceEvent Plain = new();
    private static SceneObject? current;
    private static bool isChanging;

    static Selection() => CleanStart.Register(Reset);

    /// <summary>The selected object, also while it is hidden or cannot be used; nothing once it is destroyed.</summary>
    public static SceneObject? Current => current.OrNull();

    /// <summary>
    /// Selects an object, or nothing. The old one hears of it first, then the new one; a request that comes out of these events runs after
    /// them. </summary>
    public static void Select(SceneObject? target, InterfaceEvent? cause = null)
    {
        requests.Add(target.OrNull());
        if (isChanging) return;
        isChanging = true;
        for (var i = 0; i < requests.Count; i++)
        {
            if (i >= MostInARow)
            {
                EngineLog.Error("The selection goes round in circles: each object that is selected selects another.", current);
                break;
            }

            Change(requests[i], cause ?? Plain);
            cause = null;
        }

        requests.Clear();
        isChanging = false;
    }

    public static void Clear() => Select(null);

    private static void Change(SceneObject? target, InterfaceEvent cause)
    {
        var old = Current;
        if (ReferenceEquals(old, target)) return;
        current = target;
        InterfaceEvents.Send<IDeselectListener, InterfaceEvent>(old, cause, static (listener, data) => listener.OnDeselect(data));
        InterfaceEvents.Send<ISelectListener, InterfaceEvent>(target, cause, static (listener, data) => listener.OnSelect(data));
    }

    private static void Reset()
    {
        requests.Clear();
        current = null;
        isChanging = false;
    }
}
