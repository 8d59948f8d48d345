using QuenbyCore.State;

/// <summary>Saving: the cell, and the rest of the way when it is under way.</summary>
public partial class GridMoverPingable
{
    public override void SetState(IReader reader)
    {
        var flags = new BooleanReader(reader);
        active = flags.Read();
        isMoving = flags.Read();
        bool hasOriginX = flags.Read(), hasOriginY = flags.Read(), isOneCell = flags.Read(), isPathReserved = flags.Read(), hasJustArrived = flags.Read();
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
        if (isMoving || hasJustArrived) Detach(x, y);
        else if (!IsAffixed) Affix();
    }

    public override void GetState(IWriter writer)
    {
        using (var flags = new BooleanWriter(writer))
        {
            flags.Write(active);
            flags.Write(isMoving);
            flags.Write(originX != x);
            flags.Write(originY != y);
            flags.Write(distanceToTravel == 1);
            flags.Write(IsPathReserved);
            // What follows upon its arrival is still to be told.
            flags.Write(!isMoving && !IsAffixed);
        }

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
