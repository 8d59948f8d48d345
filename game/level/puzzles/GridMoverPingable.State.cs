/*
 * Restores a block from a compact stream in which flags tell which values follow. Both methods go
 * through flags, cell, move data and path in the same order, so a change to one needs the same
 * change in the other.
 */
using QuenbyCore.State;

/// <summary>Saves the block's cell and, during a move, the rest of the way.</summary>
public partial class GridMoverPingable
{
    public override void SetState(IReader reader)
    {
        (active, isMoving, var hasOriginX, var hasOriginY, var isOneCell, var isPathReserved, var hasJustArrived) = reader.ReadFlags();
        // The origin defaults to the cell because GetState stores only coordinates that differ. A
        // move from (3, 5) to (4, 5) stores 4, 5 and originX 3, while originY stays 5.
        originX = x = reader.ReadInt16();
        originY = y = reader.ReadInt16();
        (t, distanceToTravel) = (1f, 1);
        if (isMoving)
        {
            if (hasOriginX) originX = reader.ReadInt16();
            if (hasOriginY) originY = reader.ReadInt16();
            t = reader.ReadSingle();
            if (!isOneCell) distanceToTravel = reader.ReadUInt16();
        }

        if (isPathReserved) ReservePath(originX, originY, reader.ReadInt16(), reader.ReadInt16());
        else ReleasePath();
        cachedRigidBody.Position = PositionOnTheWay();
        // A block that has just arrived is detached again, so that the next physics step still
        // finds it unaffixed and ends the move.
        if (isMoving || hasJustArrived) Detach(x, y);
        else if (!IsAffixed) Affix();
    }

    public override void GetState(IWriter writer)
    {
        // The last flag marks a block that has arrived, but whose arrival hasn't been reported to the receivers yet.
        writer.WriteFlags(active, isMoving, originX != x, originY != y, distanceToTravel == 1, IsPathReserved, !isMoving && !IsAffixed);
        writer.WriteInt16(x);
        writer.WriteInt16(y);
        if (isMoving)
        {
            if (originX != x) writer.WriteInt16(originX);
            if (originY != y) writer.WriteInt16(originY);
            writer.Write(t);
            if (distanceToTravel != 1) writer.WriteUInt16(distanceToTravel);
        }

        if (!IsPathReserved) return;
        writer.WriteInt16(pathReserveTargetX);
        writer.WriteInt16(pathReserveTargetY);
    }
}
