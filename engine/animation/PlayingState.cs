using System.Collections.Generic;

namespace Engine;

/// <summary>A state as an animator plays it at one moment.</summary>
public readonly struct PlayingState
{
    private readonly PlannedState? state;

    internal PlayingState(PlannedState state, double normalizedTime)
    {
        this.state = state;
        NormalizedTime = (float)normalizedTime;
    }

    /// <summary>The hash of the state's name; 0 when there is no state.</summary>
    public int NameHash => state?.NameHash ?? 0;

    /// <summary>The hash of "Layer.Machine.State".</summary>
    public int PathHash => state?.PathHash ?? 0;

    /// <summary>1 is once through; grows on with every further pass.</summary>
    public float NormalizedTime { get; }

    /// <summary>The state's authored speed.</summary>
    public float Speed => state?.Speed ?? 0f;

    /// <summary>The names of the clips that the state plays.</summary>
    public IReadOnlyList<string> ClipNames => state?.Motion.Names ?? [];

    /// <summary>Whether the state has this name or this full path.</summary>
    public bool Is(string nameOrPath) => state is not null && (state.Name == nameOrPath || state.Path == nameOrPath);

    public override string ToString() => state?.Path ?? "";
}
