using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The current touches in the order in which they began. A touch that has ended stays in the list for one more frame.</summary>
public static class Touches
{
    private static readonly List<Touch> Present = [];

    // Events that are delayed until the next frame: the end of a touch that began in this frame, so that its start isn't missed; and a new
    // touch with the same identifier as one that has just ended.
    private static List<InputEvent> waiting = [];
    private static List<InputEvent> due = [];
    private static readonly HashSet<long> Taken = [];
    private static long? mouseFinger;

    static Touches() => CleanStart.Register(Reset);

    public static int Count => Present.Count;
    public static Touch Get(int index) => Present[index];
    public static IReadOnlyList<Touch> All => Present;

    /// <summary>Returns whether the interface or an on-screen control uses the touch. The level must ignore it in that case.</summary>
    public static bool IsTaken(long id) => Taken.Contains(id);

    internal static void Take(long id) => Taken.Add(id);

    internal static void BeginFrame()
    {
        foreach (ref readonly var touch in CollectionsMarshal.AsSpan(Present))
            if (touch.HasEnded) Taken.Remove(touch.Id);
        Present.RemoveAll(static touch => touch.HasEnded);
        foreach (ref var touch in CollectionsMarshal.AsSpan(Present))
            touch = touch with { Phase = TouchPhase.Stationary, Movement = default };
        (waiting, due) = (due, waiting);
        foreach (ref readonly var report in CollectionsMarshal.AsSpan(due)) Handle(in report);
        due.Clear();
    }

    internal static void Handle(in InputEvent report)
    {
        var place = IndexOf(report.Id);
        if (MustWait(in report, place))
        {
            waiting.Add(report);
            return;
        }

        if (place >= 0)
        {
            var touch = Present[place];
            var phase = touch.Phase == TouchPhase.Began ? TouchPhase.Began : report.Kind switch
            {
                InputEventKind.TouchEnded => TouchPhase.Ended,
                InputEventKind.TouchCanceled => TouchPhase.Canceled,
                _ => TouchPhase.Moved,
            };
            Present[place] = touch with
            {
                Phase = phase, Movement = touch.Movement + report.Position - touch.Position, Position = report.Position
            };
        }
        else if (report.Kind == InputEventKind.TouchBegan)
        {
            Present.Add(new Touch(report.Id, TouchPhase.Began, report.Position, default));
        }
    }

    /// <summary>
    /// Moves the mouse pointer with the oldest touch that nothing else uses. The player can therefore point at the level while holding the
    /// on-screen stick, and an on-screen button never causes a click in the level.
    /// </summary>
    internal static void SteerMouse()
    {
        var finger = Present.FindIndex(static touch => !touch.HasEnded && !Taken.Contains(touch.Id));
        if (finger >= 0)
        {
            mouseFinger = Present[finger].Id;
            Mouse.Position = Present[finger].Position;
            Mouse.Controls.Press((int)MouseControl.LeftButton);
        }
        else if (mouseFinger is { } gone)
        {
            mouseFinger = null;
            if (IndexOf(gone) is >= 0 and var place) Mouse.Position = Present[place].Position;
            Mouse.Controls.Release((int)MouseControl.LeftButton);
        }
    }

    /// <summary>Cancels all touches, for example when the window loses the focus.</summary>
    internal static void CancelAll()
    {
        waiting.Clear();
        foreach (ref var touch in CollectionsMarshal.AsSpan(Present))
            touch = touch with { Phase = TouchPhase.Canceled, Movement = default };
    }

    private static bool MustWait(in InputEvent report, int place)
    {
        foreach (ref readonly var earlier in CollectionsMarshal.AsSpan(waiting))
            if (earlier.Id == report.Id) return true;
        if (place < 0) return false;
        return Present[place].HasEnded
            || (Present[place].Phase == TouchPhase.Began && report.Kind is InputEventKind.TouchEnded or InputEventKind.TouchCanceled);
    }

    private static int IndexOf(long id)
    {
        for (var i = 0; i < Present.Count; i++)
            if (Present[i].Id == id) return i;
        return -1;
    }

    private static void Reset()
    {
        Present.Clear();
        waiting.Clear();
        Taken.Clear();
        mouseFinger = null;
    }
}
