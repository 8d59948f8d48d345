using System.Runtime.CompilerServices;
using Four = System.Numerics.Vector4;

namespace Engine;

/// <summary>The six planes around a view, facing inwards. Four are tested at a time.</summary>
internal readonly struct Frustum
{
    // Each vector holds one value of four planes: a component of the normal, its absolute value, or the distance.
    private readonly Four sideX, sideY, sideZ, sideSizeX, sideSizeY, sideSizeZ, sideDistance;
    private readonly Four endX, endY, endZ, endSizeX, endSizeY, endSizeZ, endDistance;

    /// <param name="matrix">The transformation from world space to clip space.</param>
    public Frustum(in Matrix4x4 matrix)
    {
        var m = matrix;
        // In clip space a point is inside when -w <= x, y, z <= w.
        Vector4 x = Row(m, 0), y = Row(m, 1), z = Row(m, 2), w = Row(m, 3);
        Pack(w + x, w - x, w + y, w - y, out sideX, out sideY, out sideZ, out sideDistance);
        Pack(w + z, w - z, w + z, w - z, out endX, out endY, out endZ, out endDistance);
        (sideSizeX, sideSizeY, sideSizeZ) = (Four.Abs(sideX), Four.Abs(sideY), Four.Abs(sideZ));
        (endSizeX, endSizeY, endSizeZ) = (Four.Abs(endX), Four.Abs(endY), Four.Abs(endZ));
    }

    /// <summary>Whether the view may contain a box. Returns false only if the whole box is behind one of the planes.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool Sees(in Bounds box)
    {
        Vector3 center = box.center, size = box.extents;
        var sides = sideX * center.x + sideY * center.y + sideZ * center.z + sideDistance + sideSizeX * size.x + sideSizeY * size.y +
            sideSizeZ * size.z;
        var ends = endX * center.x + endY * center.y + endZ * center.z + endDistance + endSizeX * size.x + endSizeY * size.y +
            endSizeZ * size.z;
        return Four.GreaterThanOrEqualAll(Four.Min(sides, ends), Four.Zero);
    }

    private static Vector4 Row(Matrix4x4 m, int row) => new(m[row, 0], m[row, 1], m[row, 2], m[row, 3]);

    private static void Pack(Vector4 a, Vector4 b, Vector4 c, Vector4 d, out Four x, out Four y, out Four z, out Four distance)
    {
        x = new Four(a.x, b.x, c.x, d.x);
        y = new Four(a.y, b.y, c.y, d.y);
        z = new Four(a.z, b.z, c.z, d.z);
        distance = new Four(a.w, b.w, c.w, d.w);
    }
}
