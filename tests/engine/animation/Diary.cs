using System;
using System.Collections.Generic;

namespace Engine.Tests;

/// <summary>Records all callbacks of the animators' states and state machines as text.</summary>
internal sealed class Diary : IDisposable
{
    private readonly Func<string, AnimatorBehaviour>? usual = AnimatorController.NameListener;

    public Diary() => AnimatorController.NameListener = name => new Writer(this, name);

    public List<string> Lines { get; } = [];

    /// <summary>Whether state updates are recorded, too, with their normalised time.</summary>
    public bool WithUpdates { get; set; }

    /// <summary>Called for each recorded line. Used for tests in which a callback changes the animator.</summary>
    public Action<Animator, string>? Heard { get; set; }

    /// <summary>Returns the lines recorded since the last call.</summary>
    public string Take()
    {
        var lines = string.Join(", ", Lines);
        Lines.Clear();
        return lines;
    }

    public void Dispose() => AnimatorController.NameListener = usual;

    private void Write(Animator? animator, string line)
    {
        Lines.Add(line);
        if (animator is not null) Heard?.Invoke(animator, line);
    }

    private sealed class Writer(Diary diary, string name) : AnimatorBehaviour
    {
        protected internal override void OnStateEnter(Animator animator, in PlayingState state, int layer) =>
            diary.Write(animator, $"+{name}");

        protected internal override void OnStateUpdate(Animator animator, in PlayingState state, int layer)
        {
            if (diary.WithUpdates) diary.Write(animator, FormattableString.Invariant($"{name} {state.NormalizedTime:0.##}"));
        }

        protected internal override void OnStateExit(Animator animator, in PlayingState state, int layer) =>
            diary.Write(animator, $"-{name}");
        protected internal override void OnMachineEnter(Animator animator) => diary.Write(animator, $"[{name}");
        protected internal override void OnMachineExit(Animator animator) => diary.Write(animator, $"{name}]");
        protected internal override void OnDisabled() => diary.Write(null, $"x{name}");
    }
}
