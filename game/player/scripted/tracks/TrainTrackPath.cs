using System;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>
/// A track for the wind-up man, given by its points in walking order. The first and the last point are rotated so that they face away from
/// the track.
/// </summary>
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

    /// <summary>The point of the track with the given index. An index outside the track returns the nearest end.</summary>
    public Transform this[int index] => controlPoints[Math.Clamp(index, 0, Count - 1)];
}
