using System;

namespace Engine;

/// <summary>
/// A ray against the triangles of one mesh, from the front only. All triangles are seen along the ray as flat figures,
/// so two that share an edge judge it by the same numbers and leave no gap between them.
/// </summary>
internal struct TriangleRay : IBoxVisitor
{
    /// <summary>So far beyond its edges a triangle is still hit; the outermost edge of a floor counts as floor.</summary>
    private const double Rim = 1e-4;

    /// <summary>A start so little behind a surface still counts as before it; hit points are rounded.</summary>
    private const double Grace = 2e-4;

    private readonly MeshTriangles triangles;
    private readonly Vector3 origin;

    // The axis along which the ray goes most, and the other two; swapped for a ray against it, so that the winding stays.
    private readonly int z;
    private readonly int x;
    private readonly int y;
    private readonly double shearX;
    private readonly double shearY;
    private readonly double stretch;

    public TriangleRay(MeshTriangles triangles, Vector3 origin, Vector3 direction)
    {
        this.triangles = triangles;
        this.origin = origin;
        float ax = MathF.Abs(direction.x), ay = MathF.Abs(direction.y), az = MathF.Abs(direction.z);
        z = ax > ay ? ax > az ? 0 : 2 : ay > az ? 1 : 2;
        x = (z + 1) % 3;
        y = (x + 1) % 3;
        if (direction[z] < 0f) (x, y) = (y, x);
        stretch = 1.0 / direction[z];
        shearX = direction[x] * stretch;
        shearY = direction[y] * stretch;
        Triangle = -1;
    }

    /// <summary>The triangle that was hit, or -1.</summary>
    public int Triangle { get; private set; }

    public float Distance { get; private set; }

    public float Visit(int item, float limit)
    {
        triangles.GetCorners(item, out var a, out var b, out var c);
        Flatten(a, out var ax, out var ay, out var az);
        Flatten(b, out var bx, out var by, out var bz);
        Flatten(c, out var cx, out var cy, out var cz);
        double u = cx * by - cy * bx, v = ax * cy - ay * cx, w = bx * ay - by * ax;
        var area = u + v + w;
        // Seen from the front, the corners run clockwise and the three parts are positive.
        if (area <= 0.0 || Outside(u, cx - bx, cy - by) || Outside(v, ax - cx, ay - cy) || Outside(w, bx - ax, by - ay)) return limit;
        var distance = (u * az + v * bz + w * cz) / area * stretch;
        if (distance < -Grace || distance > limit) return limit;
        Triangle = item;
        Distance = (float)Math.Max(distance, 0.0);
        return Distance;
    }

    private static bool Outside(double part, double edgeX, double edgeY) =>
        part < 0.0 && part * part > Rim * Rim * (edgeX * edgeX + edgeY * edgeY);

    private readonly void Flatten(Vector3 corner, out double flatX, out double flatY, out double depth)
    {
        depth = (double)corner[z] - origin[z];
        flatX = (double)corner[x] - origin[x] - shearX * depth;
        flatY = (double)corner[y] - origin[y] - shearY * depth;
    }
}
