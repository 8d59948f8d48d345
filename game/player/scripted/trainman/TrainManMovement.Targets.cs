using System;
using Engine;
using QuenbyCore.State;

public partial class TrainManMovement
{
    /// <summary>A point on a track, given by the track's index in the scene and the point's index on the track.</summary>
    public readonly record struct TrainTrackPoint(int PathIndex, int TrackIndex)
    {
        public TrainTrackPath Path => TrainTrackPaths[PathIndex];
        public Transform Transform => Path[TrackIndex];
        public Vector3 Position => Transform.Position;
        public bool IsStartOfTrack => TrackIndex == 0;
        public bool IsEndOfTrack => TrackIndex == Path.Count - 1;

        public TrainTrackPoint GetNext(MovementDirection direction) => this with { TrackIndex = TrackIndex + (int)direction };
        public bool IsPassingEdgeOfTrack(MovementDirection direction) =>
            direction == MovementDirection.Back ? IsStartOfTrack : IsEndOfTrack;
    }

    public readonly record struct TrainTrackPointTarget(TrainTrackPoint DestinationPoint, MovementDirection MovementDirection)
    {
        public bool IsPassingEdgeOfTrack => DestinationPoint.IsPassingEdgeOfTrack(MovementDirection);

        /// <summary>
        /// The wind-up man's rotation at the point. The end points of a track face outwards, so their rotation is reversed when he enters
        /// the track there.
        /// </summary>
        public Quaternion TargetRotation
        {
            get
            {
                if (IsPassingEdgeOfTrack) return DestinationPoint.Transform.Rotation;
                if (DestinationPoint.IsStartOfTrack || DestinationPoint.IsEndOfTrack) return TurnRound(DestinationPoint.Transform.Rotation);
                var last = DestinationPoint.GetNext((MovementDirection)(-(int)MovementDirection));
                return Quaternion.LookRotation(DestinationPoint.Position - last.Position);
            }
        }

        public TrainTrackPointTarget GetNext() => this with { DestinationPoint = DestinationPoint.GetNext(MovementDirection) };
    }

    /// <summary>The straight line from the wind-up man's start position to a point.</summary>
    public struct TrainTrackPointTargetInterpolation(TrainTrackPointTarget destination, Vector3 originPosition, Quaternion originRotation)
    {
        private float? distance;

        public TrainTrackPointTarget Destination { get; } = destination;
        public Vector3 OriginPosition { get; } = originPosition;
        public Quaternion OriginRotation { get; } = originRotation;

        public float Distance => distance ??= Vector3.Distance(OriginPosition, Destination.DestinationPoint.Position);

        public readonly Vector3 GetPosition(float t) => Vector3.Lerp(OriginPosition, Destination.DestinationPoint.Position, t);

        /// <param name="flip">Whether the wind-up man walks backwards and faces the point that he comes from.</param>
        public readonly Quaternion GetRotation(float t, bool flip) =>
            Quaternion.Lerp(OriginRotation, flip ? TurnRound(Destination.TargetRotation) : Destination.TargetRotation, t);

        public readonly void Write(IWriter writer)
        {
            writer.Write((short)Destination.DestinationPoint.PathIndex);
            writer.WriteByte(Destination.DestinationPoint.TrackIndex);
            writer.Write((sbyte)Destination.MovementDirection);
            writer.Write(OriginPosition);
            writer.Write(OriginRotation);
        }

        public static TrainTrackPointTargetInterpolation Read(IReader reader)
        {
            var point = new TrainTrackPoint(reader.ReadInt16(), reader.ReadByte());
            return new(new TrainTrackPointTarget(point, (MovementDirection)reader.ReadSByte()), reader.ReadVector3(),
                reader.ReadQuaternion());
        }
    }

    private static Quaternion TurnRound(Quaternion rotation) => Quaternion.AngleAxis(180f, Vector3.Up) * rotation;
}
