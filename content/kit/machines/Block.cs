using Engine;

namespace Vimbrel.Content;

/// <summary>A crate that moves from cell to cell of a grid. The hero can push and pull it, and signals can move it.</summary>
public sealed class Block(GridMoverPingable mover) : Machine(mover.Object)
{
    /// <summary>Raised when the crate starts to move.</summary>
    public Signal Moves => new(mover.onMove);

    /// <summary>Raised when an obstacle prevents a move.</summary>
    public Signal Sticks => new(mover.onMoveFailed);

    /// <summary>
    /// Returns a signal that is raised when the crate is the given number of cells from its starting cell: to the right, and away from the
    /// camera.
    /// </summary>
    public Signal Reaches(int right, int away)
    {
        var cell = new GridTrigger { x = right, y = away };
        mover.triggers = [.. mover.triggers, cell];
        return new Signal(cell.onPositionReached);
    }
}
