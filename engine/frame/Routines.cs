using System;
using System.Collections;
using System.Collections.Generic;

namespace Engine;

/// <summary>Runs coroutines: methods that can wait between their steps.</summary>
internal static class Routines
{
    private static readonly List<Routine> Running = [];
    private static bool someEnded;

    static Routines() => CleanStart.Register(Running.Clear);

    /// <summary>Starts a coroutine and runs its first step immediately. Returns null if the object isn't active.</summary>
    public static Routine? Start(Component owner, IEnumerator steps)
    {
        if (owner.IsDestroyed || !owner.Object.IsAwake || !owner.Object.ActiveInHierarchy)
        {
            EngineLog.Error("A coroutine can't start, because its object is inactive or has been destroyed.", owner);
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

    public static void StopAll(Component owner)
    {
        if (!owner.life.HasRoutines) return;
        owner.life.HasRoutines = false;
        foreach (var routine in Running)
            if (ReferenceEquals(routine.Owner, owner)) Stop(routine);
    }

    /// <summary>Continues the coroutines that wait for the next frame, a duration or a condition. Called once per frame.</summary>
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

    /// <summary>Continues the coroutines that wait for the end of the frame.</summary>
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

    // Coroutines of a destroyed component stop immediately, although its destroy callback comes only at the end of the frame.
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
                var other => throw new InvalidOperationException($"A coroutine returned {other}. Expected null or a {nameof(Wait)}."),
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
