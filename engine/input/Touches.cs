using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The fingers on the screen, in the order in which they came. One that has gone is listed once more.</summary>
public static class Touches
{
    private static readonly List<Touch> Present = [];

    // A tap that is over within one frame ends in the next one, so that its beginning is seen.
    private static readonly List<InputEvent> Waiting = [];
    private static readonly HashSet<long> Taken = [];

    static Touches() => CleanStart.Register(Reset);

    public static int Count => Present.Count;
    public static Touch Get(int index) => Present[index];
    public static IReadOnlyList<Touch> All => Present;

    /// <summary>Whether the interface or a control on the screen has taken the touch; then it does not mean the level.</summary>
    public static bool IsTaken(long id) => Taken.Contains(id);

    internal static void Take(long id)
    {
        Taken.Add(id);

        // No action that is bound to the left button may answer to the finger either.
        if (Present[0].Id == id) Mouse.Controls.Take((int)MouseControl.LeftButton);
    }

    internal static void BeginFrame()
    {
        foreach (ref readonly var touch in CollectionsMarshal.AsSpan(Present))
            if (touch.HasEnded) Taken.Remove(touch.Id);
        Present.RemoveAll(static touch => touch.HasEnded);
        foreach (ref var touch in CollectionsMarshal.AsSpan(Present)) touch = touch with { Phase = TouchPhase.Stationary, Movement = default };
        foreach (ref readonly var end in CollectionsMarshal.AsSpan(Waiting)) Handle(in end);
        Waiting.Clear();
    }

    internal static void Handle(in InputEvent report)
    {
        if (report.Kind == InputEventKind.TouchBegan)
        {
            Present.Add(new Touch(report.Id, TouchPhase.Began, report.Position, default));
            MoveMouse();
            return;
        }

        foreach (ref var touch in CollectionsMarshal.AsSpan(Present))
        {
            if (touch.Id != report.Id || touch.HasEnded) continue;
            var phase = report.Kind switch
            {
                InputEventKind.TouchEnded => TouchPhase.Ended,
                InputEventKind.TouchCanceled => TouchPhase.Canceled,
                _ => TouchPhase.Moved,
            };
            if (touch.Phase == TouchPhase.Began && phase != TouchPhase.Moved)
            {
                Waiting.Add(report);
                return;
            }

            touch = touch with { Phase = touch.Phase == TouchPhase.Began ? TouchPhase.Began : phase, Movement = touch.Movement + report.Position - touch.Position, Position = report.Position };
        }

        MoveMouse();
    }

    /// <summary>All fingers go at once, as when the focus is lost.</summary>
    internal static void CancelAll()
    {
        Waiting.Clear();
        foreach (ref var touch in CollectionsMarshal.AsSpan(Present)) touch = touch with { Phase = TouchPhase.Canceled, Movement = default };
    }

    /// <summary>The oldest finger on the screen is the mouse.</summary>
    private static void MoveMouse()
    {
        if (Present.Count == 0) return;
        var oldest = Present.FindIndex(static touch => !touch.HasEnded);
        Mouse.Position = Present[Math.Max(oldest, 0)].Position;
        if (oldest >= 0) Mouse.Controls.Press((int)MouseControl.LeftButton);
        else Mouse.Controls.Release((int)MouseControl.LeftButton);
    }

    private static void Reset()
    {
        Present.Clear();
        Waiting.Clear();
        Taken.Clear();
    }
}
