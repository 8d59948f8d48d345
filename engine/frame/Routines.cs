using System;
using System.Collections;
using System.Collections.Generic;

namespace Engine;

/// <summary>Runs routines: pieces of a story that waits between its steps.</summary>
internal static class Routines
{
    private static readonly List<Routine> Running = [];
    private static bool someEnded;

    static Routines() => CleanStart.Register(Running.Clear);

    /// <summary>Runs the first part at once; nothing when the object is not active.</summary>
    public static Routine? Start(Component owner, IEnumerator steps)
    {
        if (owner.IsDestroyed || !owner.Object.IsAwake || !owner.Object.ActiveInHierarchy)
        {
            EngineLog.Error("A routine cannot start on an object that is not active.", owner);
            return null;
        }

        var routine = new Routine(owner, steps);
        owner.life.HasRoutines = true;
        Running.Add(routine);
        Continue(routine);
        return routine;
    }

    public static void Stop(Routine? routine)
    {
        if (routine is null) return;
        routine.IsDone = true;
        someEnded = true;
    }

    /// <summary>Ends all routines of a component for good.</summary>
    public static void StopAll(Component owner)
    {
        if (!owner.life.HasRoutines) return;
        owner.life.HasRoutines = false;
        foreach (var routine in Running)
            if (ReferenceEquals(routine.Owner, owner)) Stop(routine);
    }

    /// <summary>Phase 6: those that wait for a frame, for time or for some answer.</summary>
    public static void Step()
    {
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = Running[i];
            if (routine.Since == Time.FrameCount || routine.Waiting is Wait.EndOfFrame || HasEnded(routine)) continue;
            if (IsOver(routine)) Continue(routine);
        }

        Forget();
    }

    /// <summary>Phase 10: those that wait for the frame's end. A wait that begins here ends with the next frame.</summary>
    public static void EndFrame()
    {
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = Running[i];
            if (routine.Waiting is Wait.EndOfFrame && !HasEnded(routine)) Continue(routine);
        }

        Forget();
    }

    // A marked object gets no more steps, though its end is still to come.
    private static bool HasEnded(Routine routine) => routine.IsDone || routine.Owner.IsDestroyed;

    private static bool IsOver(Routine routine)
    {
        if (routine.Waiting is null) return true;
        if (routine.Waiting is Wait.GameTime) return Time.NowPrecise >= routine.Until;
        try
        {
            return routine.Waiting.IsOver;
        }
        catch (Exception error)
        {
            Fail(routine, error);
            return false;
        }
    }

    private static void Continue(Routine routine)
    {
        try
        {
            if (!routine.Steps.MoveNext())
            {
                Stop(routine);
                return;
            }

            routine.Waiting = routine.Steps.Current switch
            {
                null => null,
                Wait wait => wait,
                var other => throw new InvalidOperationException($"A routine cannot wait for {other}."),
            };
            routine.Since = Time.FrameCount;
            if (routine.Waiting is Wait.GameTime time) routine.Until = Time.NowPrecise + time.Length;
        }
        catch (Exception error)
        {
            Fail(routine, error);
        }
    }

    private static void Fail(Routine routine, Exception error)
    {
        Stop(routine);
        EngineLog.Exception(error, routine.Owner);
    }

    private static void Forget()
    {
        if (!someEnded) return;
        someEnded = false;
        Running.RemoveAll(static routine => routine.IsDone);
    }
}
