using System;
using Engine;

/// <summary>Finds the wind-up man's way from track to track.</summary>
public sealed partial class TrainManMovement
{
    /// <summary>Weight of a point's direction and rotation compared with its distance when choosing the next track.</summary>
    private const float FacingWeight = 2.5f;

    /// <summary>Distance within which the wind-up man counts as standing at a point.</summary>
    private const float Here = 0.05f;

    /// <summary>Returns the nearest end of any track except the given one.</summary>
    public static Transform? GetClosestTrackEnd(Vector3 position, out float distance, TrainTrackPath? skipTrack = null)
    {
        Transform? closest = null;
        distance = float.PositiveInfinity;
        foreach (var path in TrainTrackPaths)
        {
            if (ReferenceEquals(path, skipTrack)) continue;
            Consider(path.StartTransform, ref distance);
            Consider(path.EndTransform, ref distance);
        }

        return closest;

        void Consider(Transform? end, ref float shortest)
        {
            if (end is null || !(Vector3.Distance(end.Position, position) is var away && away < shortest)) return;
            (closest, shortest) = (end, away);
        }
    }

    /// <summary>
    /// Returns the path from the wind-up man to the end of a track where he enters it. Prefers near ends in front of him whose track
    /// continues in his direction.
    /// </summary>
    private TrainTrackPointTargetInterpolation GetNearestControlPoint(Vector3 position, Quaternion rotation, MovementDirection direction)
    {
        var facing = (rotation * Vector3.Forward) * (int)direction;
        var best = float.PositiveInfinity;
        TrainTrackPointTarget nearest = default;
        for (var i = 0; i < trainTrackPaths.Length; i++)
        {
            var path = trainTrackPaths[i];
            float first = Score(path[0], position, facing), last = Score(path[path.Count - 1], position, facing);
            if (!(MathF.Min(first, last) < best)) continue;
            best = MathF.Min(first, last);
            nearest = first > last
                ? new TrainTrackPointTarget(new TrainTrackPoint(i, path.Count - 1), MovementDirection.Back)
                : new TrainTrackPointTarget(new TrainTrackPoint(i, 0), MovementDirection.Forward);
        }

        return new TrainTrackPointTargetInterpolation(nearest, position, rotation);
    }

    /// <summary>Lower values are better.</summary>
    private static float Score(Transform point, Vector3 position, Vector3 facing)
    {
        var way = point.Position - position;
        var aside = way.SqrLength < 1e-10f ? 0f : (1f - Vector3.Dot(facing, way.Normalized)) * FacingWeight;
        var turnedAway = (Vector3.Dot(facing, point.Forward) + 1f) * FacingWeight;
        return aside * aside + turnedAway * turnedAway + (way.SqrLength < Here * Here ? 0f : way.SqrLength);
    }

    /// <summary>
    /// If the wind-up man stands in the middle of a track, returns the line to the track's next point, so that he follows its bends. Where
    /// tracks cross, uses the track whose direction is closest to his own.
    /// </summary>
    private TrainTrackPointTargetInterpolation? FindWayAlongTrack(Vector3 position, Quaternion rotation, MovementDirection direction)
    {
        var facing = rotation * Vector3.Forward * (int)direction;
        TrainTrackPointTarget? found = null;
        var straightest = 0f;
        for (var pathIndex = 0; pathIndex < trainTrackPaths.Length; pathIndex++)
        {
            var path = trainTrackPaths[pathIndex];
            if (IsHere(path[0]) || IsHere(path[path.Count - 1])) return null;
            for (var i = 1; i < path.Count; i++)
            {
                var way = path[i].Position - path[i - 1].Position;
                var ahead = Vector3.Dot(facing, way.Normalized);
                if (MathF.Abs(ahead) <= straightest || !IsBetween(path[i - 1].Position, way)) continue;
                straightest = MathF.Abs(ahead);
                var next = ahead > 0f ? (IsHere(path[i]) ? i + 1 : i) : IsHere(path[i - 1]) ? i - 2 : i - 1;
                found = new TrainTrackPointTarget(new TrainTrackPoint(pathIndex, next), ahead > 0f
                    ? MovementDirection.Forward : MovementDirection.Back);
            }
        }

        return found is { } target ? new TrainTrackPointTargetInterpolation(target, position, rotation) : null;

        bool IsHere(Transform point) => Vector3.Distance(point.Position, position) < Here;

        bool IsBetween(Vector3 from, Vector3 way)
        {
            var along = Math.Clamp(Vector3.Dot(position - from, way) / way.SqrLength, 0f, 1f);
            return Vector3.Distance(from + way * along, position) < Here;
        }
    }
}
