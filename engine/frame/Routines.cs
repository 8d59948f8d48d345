using System;
using System.Collections;
using System.Collections.Generic;

namespace Engine;

/// <summary>Runs routines: pieces of a story that waits between its steps.</summary>
internal static class Routines
{
    private static readonly List<Routine> Running = [];

    static Routines() => CleanStart.Register(Running.Clear);

    public static Routine? Start(Component owner, IEnumerator steps)
    {
        if (owner.IsDestroyed || !owner.Object.ActiveInHierarchy)
        {
            EngineLog.Error($"A routine cannot start on {owner.Name}, which is not active.", owner);
            return null;
        }

        var routine = new Routine(owner, steps);
        Running.Add(routine);
        Continue(routine);
        return routine;
    }

    public static void Stop(Routine? routine)
    {
        if (routine is not null) routine.IsDone = true;
    }

    public static void StopAll(Component owner)
    {
        foreach (var routine in Running)
            if (ReferenceEquals(routine.Owner, owner)) routine.IsDone = true;
    }

    public static void Step() => Advance(endOfFrame: false);
    public static void EndFrame() => Advance(endOfFrame: true);

    private static void Advance(bool endOfFrame)
    {
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = Running[i];
            if (routine.IsDone || ReferenceEquals(routine.Steps.Current, Wait.FrameEnd) != endOfFrame) continue;
            if (routine.Steps.Current is Wait { IsOver: false }) continue;
            Continue(routine);
        }

        Running.RemoveAll(static routine => routine.IsDone);
    }

    private static void Continue(Routine routine)
    {
        try
        {
            if (!routine.Steps.MoveNext()) routine.IsDone = true;
        }
        catch (Exception error)
        {
            routine.IsDone = true;
            EngineLog.Exception(error, routine.Owner);
        }
    }
}
