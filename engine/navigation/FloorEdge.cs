using System;

namespace Engine;

/// <summary>An edge of a walkable triangle from above: the unit normal that points out of the triangle, where the edge
/// lies along it, and who lies beyond.</summary>
internal readonly struct FloorEdge(double x, double z, double offset, int beyond)
{
    public readonly double X = x;
    public readonly double Z = z;
    private readonly double offset = offset;

    /// <summary>The same edge as the triangle beyond it sees it, or -1 at the border.</summary>
    public readonly int Beyond = beyond;

    /// <summary>Both triangles at an edge get the same numbers, only with the other sign.</summary>
    public static FloorEdge Between(Vector3[] corners, int from, int to, int beyond)
    {
        var isSwapped = from > to;
        Vector3 a = corners[isSwapped ? to : from], b = corners[isSwapped ? from : to];
        double alongX = (double)b.x - a.x, alongZ = (double)b.z - a.z, length = Math.Sqrt(alongX * alongX + alongZ * alongZ);
        // Seen from above, triangles run clockwise: outside lies to the left of the way along the edge.
        double x = -alongZ / length, z = alongX / length, offset = x * a.x + z * a.z;
        return isSwapped ? new FloorEdge(-x, -z, -offset, beyond) : new FloorEdge(x, z, offset, beyond);
    }

    /// <summary>How far a place lies inside the edge.</summary>
    public double Inside(double x, double z) => offset - (X * x + Z * z);

    /// <summary>How fast a way leads out over the edge.</summary>
    public double Rate(double wayX, double wayZ) => X * wayX + Z * wayZ;
}
