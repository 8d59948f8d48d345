using System.Collections.Generic;

namespace Engine;

/// <summary>All animators and clip players, evaluated together.</summary>
internal static class Animators
{
    private static readonly List<Component?> Running = [];

    static Animators() => CleanStart.Register(Running.Clear);

    public static void Add(Component player) => Running.Add(player);

    // The place stays until the next pass has ended: callbacks may switch animators off while the list is walked.
    public static void Remove(Component player)
    {
        var index = Running.IndexOf(player);
        if (index >= 0) Running[index] = null;
    }

    /// <summary>In each physics step, after the components' own: animators in physics mode.</summary>
    public static void StepPhysics()
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i] is Animator { UpdateMode: AnimatorUpdateMode.Physics } animator) Guard.Call(animator, static a => ((Animator)a).StepPhysics());
    }

    /// <summary>Phase 7: all others.</summary>
    public static void Advance()
    {
        for (var i = 0; i < Running.Count; i++)
        {
            if (Running[i] is not { } player) continue;
            Guard.Call(player, static p =>
            {
                if (p is Animator animator) animator.AdvanceFrame();
                else ((ClipPlayer)p).Advance(Time.Delta);
            });
        }

        Running.RemoveAll(static player => player is null);
    }
}
