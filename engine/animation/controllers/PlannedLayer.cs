using System.Collections.Generic;

namespace Engine;

/// <summary>A layer of an animator controller, whose states can be looked up by hash.</summary>
internal sealed class PlannedLayer(ControllerLayer authored)
{
    public readonly ControllerLayer Authored = authored;

    /// <summary>
    /// The states by the hash of their name and of their full path. If several states have the same name, the first one is used.
    /// </summary>
    public readonly Dictionary<int, PlannedState> States = [];

    public readonly List<ControllerTransition> AllTransitions = [];
    public PlannedState First = null!;
    public PlannedTransition[] AnyState = [];
}
