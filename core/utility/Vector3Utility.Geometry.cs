using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Calculations with lines, planes, triangles and circles.</summary>
public static partial class Vector3Utility
{
    /// <summary>Returns the signed angle between two directions in degrees, measured around the plane's normal.</summary>
    public static float SignedDeltaAngle(Vector3 from, Vector3 to, Vector3 planeNormal) => Vector3.SignedAngle(from, to, planeNormal);

    /// <summary>Returns the intersection of a line and a plane, or (0, 0, 0) if they are parallel.</summary>
    public static Vector3 LinePlaneIntersection(Vector3 linePoint, Vector3 lineVec, Vector3 planeNormal, Vector3 planePoint)
    {
        var direction = lineVec.Normalized;
        var slope = Vector3.Dot(planeNormal, direction);
        return slope == 0f ? zero : linePoint + direction * (Vector3.Dot(planeNormal, planePoint - linePoint) / slope);
    }

    /// <summary>Returns the projection of a position onto the infinite line through two points.</summary>
    public static Vector3 ClosestPointOnLine(Vector3 linePoint1, Vector3 linePoint2, Vector3 position)
    {
        var direction = (linePoint2 - linePoint1).Normalized;
        return linePoint1 + direction * (Vector3.Dot(position - linePoint1, direction) / Vector3.Dot(direction, direction));
    }

    public static float DistanceToLine(Vector3 linePoint1, Vector3 linePoint2, Vector3 position) =>
        Vector3.Cross(linePoint2 - linePoint1, position - linePoint1).Length / (linePoint2 - linePoint1).Length;

    /// <summary>
    /// Limits a point to the range of a line segment. Returns the nearer end point if the point lies beyond the segment. Otherwise, returns
    /// the point unchanged, without projecting it onto the line.
    /// </summary>
    public static Vector3 ClampOnLine(Vector3 point, Vector3 linePoint1, Vector3 linePoint2)
    {
        var sqrLength = SquaredDistance(linePoint1, linePoint2);
        if (SquaredDistance(point, linePoint1) > sqrLength) return linePoint2;
        return SquaredDistance(point, linePoint2) > sqrLength ? linePoint1 : point;
    }

    public static Vector3 NearestPointOnTri(Vector3 pt, Vector3 a, Vector3 b, Vector3 c)
    {
        var normal = Vector3.Cross(b - a, c - a).Normalized;
        if (IsInside(b, c) && IsInside(a, b) && IsInside(c, a))
        {
            var along = (b - a) / (b - a).Length;
            var across = Vector3.Cross(normal, along);
            return a + along * Vector3.Dot(pt - a, along) + across * Vector3.Dot(pt - a, across);
        }

        Vector3 onAB = OnSegment(a, b), onAC = OnSegment(a, c), onBC = OnSegment(b, c);
        float toAB = SquaredDistance(pt, onAB), toAC = SquaredDistance(pt, onAC), toBC = SquaredDistance(pt, onBC);
        if (toAB < toAC && toAB < toBC) return onAB;
        return toAC < toBC ? onAC : onBC;

        bool IsInside(Vector3 from, Vector3 to) => Vector3.Dot(Vector3.Cross(to - from, pt - from), normal) > 0f;

        Vector3 OnSegment(Vector3 from, Vector3 to)
        {
            var direction = (to - from).Normalized;
            return from + direction * Math.Clamp(Vector3.Dot(pt - from, direction), 0f, (to - from).Length);
        }
    }

    public static Vector3[] GetPositionsInACircle(Vector3 center, float radius, int numberOfPoints)
    {
        var positions = new Vector3[numberOfPoints];
        for (var i = 0; i < numberOfPoints; i++) positions[i] = GetPositionInACircle(center, radius, numberOfPoints, i);
        return positions;
    }

    /// <summary>
    /// Returns one of the given number of evenly spaced points on a horizontal circle. The first point lies in the +z direction.
    /// </summary>
    public static Vector3 GetPositionInACircle(Vector3 center, float radius, int numberOfPoints, int index)
    {
        var (sin, cos) = MathF.SinCos((float)index / numberOfPoints * MathF.PI * 2f);
        return center + new Vector3(sin * radius, 0f, cos * radius);
    }

    /// <summary>Returns -1 if the point lies to the left of the transform, 1 if to the right, and 0 if straight ahead or behind.</summary>
    public static int PointToLeftOrRight(Transform transform, Vector3 point) =>
        MathUtility.SignOrZero(transform.InverseTransformPoint(point).x);

    /// <summary>Returns a point of the quadratic curve from p0 to p1 whose control point lies above their midpoint by h.</summary>
    public static Vector3 GetQuadraticCoordinates(float t, Vector3 p0, Vector3 p1, float h)
    {
        var control = (p0 + p1) / 2f + up * h;
        var rest = 1f - t;
        return p0 * (rest * rest) + control * (2f * t * rest) + p1 * (t * t);
    }

    /// <summary>Maps the cube from -1 to 1 to the unit sphere.</summary>
    public static Vector3 ConvertCubeToSphere(Vector3 input)
    {
        float x2 = input.x * input.x, y2 = input.y * input.y, z2 = input.z * input.z;
        return new Vector3(input.x * Factor(y2, z2), input.y * Factor(z2, x2), input.z * Factor(x2, y2));

        static float Factor(float a, float b) => MathF.Sqrt(1f - a * 0.5f - b * 0.5f + a * b * 0.33333334f);
    }

    public static Vector3 GetAverageVector(IReadOnlyList<Vector3> vectors)
    {
        if (vectors.Count == 0)
        {
            EngineLog.Warning("List is empty!");
            return zero;
        }

        var sum = zero;
        for (var i = 0; i < vectors.Count; i++) sum += vectors[i];
        return sum / vectors.Count;
    }
}
