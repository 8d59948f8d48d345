using System.Collections.Generic;

namespace Engine;

/// <summary>A state and its playback time, as returned by an animator.</summary>
public readonly struct PlayingState
{
    private readonly PlannedState? state;

    internal PlayingState(PlannedState state, double normalizedTime)
    {
        this.state = state;
        NormalizedTime = (float)normalizedTime;
    }

    /// <summary>The hash of the state's name; 0 if there is no state.</summary>
    public int NameHash => state?.NameHash ?? 0;

    /// <summary>The hash of the full path "Layer.Machine.State".</summary>
    public int PathHash => state?.PathHash ?? 0;

    /// <summary>The playback time as a multiple of the state's length. 1 is the end of the first loop, 2 the end of the second.</summary>
    public float NormalizedTime { get; }

    /// <summary>The speed that the controller defines for the state.</summary>
    public float Speed => state?.Speed ?? 0f;

    public IReadOnlyList<string> ClipNames => state?.Motion.Names ?? [];

    public bool Is(string nameOrPath) => state is not null && (state.Name == nameOrPath || state.Path == nameOrPath);

    public override string ToString() => state?.Path ?? "";
}
