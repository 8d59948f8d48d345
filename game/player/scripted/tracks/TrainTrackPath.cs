using System;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>One track: places in walking order. Its two ends look out of it.</summary>
public sealed class TrainTrackPath : Component, IIdentifiable
{
    public Transform[] controlPoints = [];

    [Serialized] private short identifier;

    public short Identifier
    {
        get => identifier;
        set => identifier = value;
    }

    public int Count => controlPoints.Length;
    public Transform? StartTransform => Count > 0 ? controlPoints[0].OrNull() : null;
    public Transform? EndTransform => Count > 0 ? controlPoints[^1].OrNull() : null;
    public Vector3? StartPosition => StartTransform?.Position;
    public Vector3? EndPosition => EndTransform?.Position;

    /// <summary>Beyond an end there is the end.</summary>
    public Transform this[int index] => controlPoints[Math.Clamp(index, 0, Count - 1)];
}
