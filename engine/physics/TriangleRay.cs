using System;

namespace Engine;

/// <summary>
/// Casts a ray against the triangles of a mesh, from the front only. All triangles are projected along the ray, so that two triangles
/// calculate their common edge with the same numbers and leave no gap.
/// </summary>
internal struct TriangleRay : IBoxVisitor
{
    /// <summary>
    /// Distance outside a triangle's edge at which a ray still hits the triangle, so that a floor includes its outer edge.
    /// </summary>
    private const double Rim = 1e-4;

    /// <summary>
    /// Distance up to which a ray that starts behind a surface still counts as starting in front of it, because hit points are rounded.
    /// </summary>
    private const double Grace = 2e-4;

    private readonly MeshTriangles triangles;
    private readonly Vector3 origin;

    // Index of the axis along which the ray moves most; the next two fields are the other axes. They are swapped if the ray moves in the
    // negative direction, so that the corners of a triangle keep their order as seen by the ray.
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

    /// <summary>Index of the triangle that was hit, or -1.</summary>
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
        // The ray hits the front of the triangle if all three partial areas are positive, because the corners run clockwise when seen from
        // the front.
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
