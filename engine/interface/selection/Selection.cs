using System.Collections.Generic;

namespace Engine;

/// <summary>The selected object of the interface, which receives the player's menu actions.</summary>
public static class Selection
{
    /// <summary>
    /// Maximum number of selection changes in a row. Objects that keep selecting each other would otherwise freeze the game.
    /// </summary>
    private const int MostInARow = 50;

    private static readonly List<SceneObject?> requests = [];
    private static readonly InterfaceEvent Plain = new();
    private static SceneObject? current;
    private static bool isChanging;

    static Selection() => CleanStart.Register(Reset);

    /// <summary>The selected object, even if hidden or unusable. Null after its destruction.</summary>
    public static SceneObject? Current => current.OrNull();

    /// <summary>
    /// Selects an object, or none for null. Notifies the previous object, then the new one. Selections made by these listeners follow
    /// afterwards.
    /// </summary>
    public static void Select(SceneObject? target, InterfaceEvent? cause = null)
    {
        requests.Add(target.OrNull());
        if (isChanging) return;
        isChanging = true;
        for (var i = 0; i < requests.Count; i++)
        {
            if (i >= MostInARow)
            {
                EngineLog.Error("Endless loop: each interface object selects another one as soon as it is selected.", current);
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
