using Engine;

namespace Vimbrel.Content;

/// <summary>A crate that goes from cell to cell, pushed and pulled by the hero or called by the room.</summary>
public sealed class Block(GridMoverPingable mover) : Machine(mover.Object)
{
    /// <summary>It sets out.</summary>
    public Signal Moves => new(mover.onMove);

    /// <summary>Something is in its way.</summary>
    public Signal Sticks => new(mover.onMoveFailed);

    /// <summary>It stands so many cells from where it stood at the beginning: to the right, and away from the viewer.</summary>
    public Signal Reaches(int right, int away)
    {
        var cell = new GridTrigger { x = right, y = away };
        mover.triggers = [.. mover.triggers, cell];
        return new Signal(cell.onPositionReached);
    }
}
