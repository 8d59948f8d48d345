using System;

namespace Engine;

/// <summary>The controls that the direction keys reach from a control. To change a direction, modify a copy and assign it again.</summary>
[Serializable]
public struct ControlNeighbours
{
    /// <summary>
    /// Whether the selection only moves to the neighbours that are set here. If false, the best control in each direction is found
    /// automatically.
    /// </summary>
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
