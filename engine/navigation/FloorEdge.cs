using System;

namespace Engine;

/// <summary>
/// An edge of a navmesh triangle, seen from above: its outward unit normal, its offset along the normal, and the adjacent edge.
/// </summary>
internal readonly struct FloorEdge(double x, double z, double offset, int beyond)
{
    public readonly double X = x;
    public readonly double Z = z;
    private readonly double offset = offset;

    /// <summary>The index of the same edge in the adjacent triangle, or -1 at the border of the mesh.</summary>
    public readonly int Beyond = beyond;

    /// <summary>
    /// Creates an edge of a triangle. In the adjacent triangle, the same edge has exactly the same values with opposite signs.
    /// </summary>
    public static FloorEdge Between(Vector3[] corners, int from, int to, int beyond)
    {
        var isSwapped = from > to;
        Vector3 a = corners[isSwapped ? to : from], b = corners[isSwapped ? from : to];
        double alongX = (double)b.x - a.x, alongZ = (double)b.z - a.z, length = Math.Sqrt(alongX * alongX + alongZ * alongZ);
        // Triangles are clockwise when seen from above, so the outside is to the left of the edge's direction.
        double x = -alongZ / length, z = alongX / length, offset = x * a.x + z * a.z;
        return isSwapped ? new FloorEdge(-x, -z, -offset, beyond) : new FloorEdge(x, z, offset, beyond);
    }

    /// <summary>Returns the distance of a point from the edge; positive on the triangle's side.</summary>
    public double Inside(double x, double z) => offset - (X * x + Z * z);

    /// <summary>
    /// Returns the part of a movement that leads outwards across the edge. Negative if the movement leads into the triangle.
    /// </summary>
    public double Rate(double wayX, double wayZ) => X * wayX + Z * wayZ;
}
