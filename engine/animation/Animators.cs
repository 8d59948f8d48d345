using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>All animators, evaluated together.</summary>
internal static class Animators
{
    private static readonly List<Animator?> Running = [];

    static Animators() => CleanStart.Register(Running.Clear);

    public static void Add(Animator animator) => Running.Add(animator);

    // The place stays until the next pass has ended: callbacks may switch animators off while the list is walked.
    public static void Remove(Animator animator)
    {
        var index = Running.IndexOf(animator);
        if (index >= 0) Running[index] = null;
    }

    /// <summary>In each physics step, after the components' own: animators in physics mode.</summary>
    public static void StepPhysics()
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i] is { UpdateMode: AnimatorUpdateMode.Physics } animator) Guard.Call(animator, static a => ((Animator)a).StepPhysics());
    }

    /// <summary>Phase 7: all other animators.</summary>
    public static void Advance()
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i] is { } animator) Guard.Call(animator, static a => ((Animator)a).AdvanceFrame());
        Running.RemoveAll(static animator => animator is null);
    }
}
