using System;
using System.Collections.Generic;

namespace Engine.Tests;

/// <summary>A game in which every state and machine writes down what its animator reports.</summary>
internal sealed class Diary : IDisposable
{
    private readonly Func<string, AnimatorBehaviour>? usual = AnimatorController.NameListener;

    public Diary() => AnimatorController.NameListener = name => new Writer(this, name);

    public List<string> Lines { get; } = [];

    /// <summary>Whether updates are written too, with their time.</summary>
    public bool WithUpdates { get; set; }

    /// <summary>Called for each line, as a listener that acts.</summary>
    public Action<Animator, string>? Heard { get; set; }

    /// <summary>What was written since the last call.</summary>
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
