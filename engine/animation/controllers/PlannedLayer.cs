using System.Collections.Generic;

namespace Engine;

/// <summary>A layer with its states by hash.</summary>
internal sealed class PlannedLayer(ControllerLayer authored)
{
    public readonly ControllerLayer Authored = authored;

    /// <summary>By name and by full path; of states with one name the first authored one.</summary>
    public readonly Dictionary<int, PlannedState> States = [];

    public readonly List<ControllerTransition> AllTransitions = [];
    public PlannedState First = null!;
    public PlannedTransition[] AnyState = [];
}
