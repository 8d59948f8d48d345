using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Calculates horizontal distances, closest points and nearest directions.</summary>
public static class VectorUtility
{
    public static readonly Vector3 POSITIVE_INFINITY = Vector3.PositiveInfinity;
    public static readonly Vector3 NEGATIVE_INFINITY = -Vector3.PositiveInfinity;
    public static readonly IReadOnlyList<Vector2> VECTOR2_DIRECTIONS = [Vector2.Up, Vector2.Right, -Vector2.Up, -Vector2.Right];

    public static Vector3 MinComponents(Vector3 a, Vector3 b) => Vector3.Min(a, b);
    public static Vector3 MaxComponents(Vector3 a, Vector3 b) => Vector3.Max(a, b);

    /// <summary>Returns the shorter vector, or the first one if they are equally long.</summary>
    public static Vector3 Min(Vector3 a, Vector3 b) => b.SqrLength < a.SqrLength ? b : a;

    public static float DistanceXZ(Vector3 a, Vector3 b) => MathF.Sqrt(SquareDistanceXZ(a, b));
    public static float SquareDistanceXZ(Vector3 a, Vector3 b) => (a.x - b.x) * (a.x - b.x) + (a.z - b.z) * (a.z - b.z);
    public static float SquareDistance(Vector2 a, Vector2 b) => (a - b).SqrLength;

    /// <summary>
    /// Changes the direction and the length of a velocity towards those of the target, each by at most the given amount. If either vector
    /// is zero, it has no direction, so the velocity moves straight towards the target.
    /// </summary>
    public static Vector3 TurnTowards(Vector3 current, Vector3 target, float maxDegrees, float maxLengthChange)
    {
        float from = current.Length, to = target.Length;
        if (from < 1e-5f || to < 1e-5f) return Vector3.MoveTowards(current, target, maxLengthChange);
        var length = MathUtility.MoveTowards(from, to, maxLengthChange);
        var turned = Quaternion.RotateTowards(Quaternion.LookRotation(current), Quaternion.LookRotation(target), maxDegrees);
        return turned * Vector3.Forward * length;
    }

    /// <summary>Returns the angle from a to b in radians, counter-clockwise.</summary>
    public static float SignedAngle(Vector2 a, Vector2 b) => MathF.Atan2(a.x * b.y - a.y * b.x, Vector2.Dot(a, b));

    /// <summary>Returns where the closest point lies on a line segment, from 0 (a) to 1 (b). NaN if the segment has no length.</summary>
    public static float GetClosestTOnLineSegment(Vector2 point, Vector2 a, Vector2 b)
    {
        var t = Vector2.Dot(point - a, b - a) / SquareDistance(a, b);
        return t < 0f ? 0f : MathF.Min(t, 1f);
    }

    public static Vector2 GetClosestPointOnLineSegment(Vector2 point, Vector2 a, Vector2 b) =>
        a + (b - a) * GetClosestTOnLineSegment(point, a, b);
    public static float DistancePointToLineSegment(Vector2 point, Vector2 a, Vector2 b) =>
        Vector2.Distance(point, GetClosestPointOnLineSegment(point, a, b));

    /// <summary>Returns whether a point is inside a triangle of either orientation. Points on its edges are outside.</summary>
    public static bool PointInTriangle(Vector2 point, Vector2 p0, Vector2 p1, Vector2 p2)
    {
        var s = p0.y * p2.x - p0.x * p2.y + (p2.y - p0.y) * point.x + (p0.x - p2.x) * point.y;
        var t = p0.x * p1.y - p0.y * p1.x + (p0.y - p1.y) * point.x + (p1.x - p0.x) * point.y;
        if (s < 0f != t < 0f) return false;
        var area = p1.x * p2.y + p0.x * (p1.y - p2.y) + p0.y * (p2.x - p1.x) - p1.y * p2.x;
        if (area < 0f) (s, t, area) = (-s, -t, -area);
        return s > 0f && t > 0f && s + t < area;
    }

    /// <summary>
    /// Returns the index of the element closest to the given direction, or -1 if the list is empty. Of several equally close elements, the
    /// first is chosen.
    /// </summary>
    public static int GetNearestDirectionIndex(Vector2 direction, IReadOnlyList<Vector2> directions)
    {
        direction = direction.Normalized;
        var best = -1f;
        var index = -1;
        for (var i = 0; i < directions.Count; i++)
        {
            var likeness = Vector2.Dot(direction, directions[i]);
            if (!(likeness > best)) continue;
            best = likeness;
            index = i;
        }

        return index;
    }

    public static Vector2 GetNearestDirection(Vector2 direction, IReadOnlyList<Vector2> directions) =>
        GetNearestDirectionIndex(direction, directions) is >= 0 and var index ? directions[index] : Vector2.Zero;

    public static Vector2 GetNearestDirection(Vector2 direction) => GetNearestDirection(direction, VECTOR2_DIRECTIONS);
}
