using System;

namespace Engine;

/// <summary>Where the selection goes from a control. Copy it, change one direction and assign it again.</summary>
[Serializable]
public struct ControlNeighbours
{
    /// <summary>Only the neighbours named here count, and without one the selection stays. Otherwise the best control
    /// in that direction is found.</summary>
    public bool isExplicit;

    public Selectable? up;
    public Selectable? down;
    public Selectable? left;
    public Selectable? right;

    public readonly Selectable? Get(MoveDirection direction) => direction switch
    {
        MoveDirection.Up => up.OrNull(),
        MoveDirection.Down => down.OrNull(),
        MoveDirection.Left => left.OrNull(),
        MoveDirection.Right => right.OrNull(),
        _ => null,
    };
}
