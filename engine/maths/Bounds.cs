/*
 * Keeps a box as centre and half size, so that the containment and overlap tests need only one
 * comparison per axis: the distance of the centres against the half sizes. The corners and the
 * full size are calculated from these two fields on each access. Growing the box to include
 * something goes through its corners and back through FromCorners. The default value is a box of
 * zero size at the origin, which still counts as a point when something is encapsulated.
 */
using System;

namespace Engine;

/// <summary>An axis-aligned box, stored as its centre and half its size.</summary>
[Serializable]
public struct Bounds : IEquatable<Bounds>
{
    public Vector3 center;
    public Vector3 extents;

    /// <summary>
    /// Takes the full size, not the half: a size of (2, 4, 6) is stored as extents of (1, 2, 3).
    /// </summary>
    public Bounds(Vector3 center, Vector3 size)
    {
        this.center = center;
        extents = size * 0.5f;
    }

    public static Bounds FromCorners(Vector3 min, Vector3 max) => new() { center = (min + max) * 0.5f, extents = (max - min) * 0.5f };

    public Vector3 Size
    {
        readonly get => extents * 2f;
        set => extents = value * 0.5f;
    }

    public readonly Vector3 Min => center - extents;
    public readonly Vector3 Max => center + extents;

    public void Encapsulate(Vector3 point) => this = FromCorners(Vector3.Min(Min, point), Vector3.Max(Max, point));
    public void Encapsulate(Bounds other) => this = FromCorners(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));
    /// <summary>
    /// The amount is added to the full size, half of it on each side: Expand(2) turns an extent of
    /// 1 into 2. A negative amount can make extents negative, and then Contains is false for every
    /// point.
    /// </summary>
    public void Expand(float amount) => extents += new Vector3(amount, amount, amount) * 0.5f;

    /// <summary>
    /// Clamps each axis separately. A point inside the box is returned unchanged, so its
    /// SqrDistance is 0.
    /// </summary>
    public readonly Vector3 ClosestPoint(Vector3 point) => Vector3.Min(Vector3.Max(point, Min), Max);
    public readonly float SqrDistance(Vector3 point) => (ClosestPoint(point) - point).SqrLength;

    public readonly bool Contains(Vector3 point) =>
        MathF.Abs(point.x - center.x) <= extents.x && MathF.Abs(point.y - center.y) <= extents.y
            && MathF.Abs(point.z - center.z) <= extents.z;

    /// <summary>
    /// Boxes that only touch also intersect, because equality counts.
    /// </summary>
    public readonly bool Intersects(in Bounds other) =>
        MathF.Abs(other.center.x - center.x) <= extents.x + other.extents.x &&
        MathF.Abs(other.center.y - center.y) <= extents.y + other.extents.y &&
        MathF.Abs(other.center.z - center.z) <= extents.z + other.extents.z;

    /// <summary>Returns the axis-aligned box that encloses this box after a transformation.</summary>
    public readonly Bounds Transformed(in Matrix4x4 matrix) => new()
    {
        center = matrix.MultiplyPoint(center),
        extents = new Vector3(
            MathF.Abs(matrix.m00) * extents.x + MathF.Abs(matrix.m01) * extents.y + MathF.Abs(matrix.m02) * extents.z,
            MathF.Abs(matrix.m10) * extents.x + MathF.Abs(matrix.m11) * extents.y + MathF.Abs(matrix.m12) * extents.z,
            MathF.Abs(matrix.m20) * extents.x + MathF.Abs(matrix.m21) * extents.y + MathF.Abs(matrix.m22) * extents.z),
    };

    public static bool operator ==(Bounds a, Bounds b) => a.center == b.center && a.extents == b.extents;
    public static bool operator !=(Bounds a, Bounds b) => !(a == b);

    public readonly bool Equals(Bounds other) => center.Equals(other.center) && extents.Equals(other.extents);
    public override readonly bool Equals(object? other) => other is Bounds bounds && Equals(bounds);
    public override readonly int GetHashCode() => HashCode.Combine(center, extents);
    public override readonly string ToString() => $"Center: {center}, Extents: {extents}";
}
