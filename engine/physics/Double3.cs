/*
 * Computes in double precision from start to end: Vector3 values widen implicitly on the way in,
 * and only an explicit ToVector3 call narrows a result.
 */
using System;

namespace Engine;

/// <summary>A vector of three doubles, because floats are too inaccurate for distances between a tiny object and a large floor.</summary>
internal readonly struct Double3(double x, double y, double z)
{
    public readonly double X = x;
    public readonly double Y = y;
    public readonly double Z = z;

    /// <summary>
    /// Skips the square root, so (3, 4, 0) gives 25 where Length gives 5.
    /// </summary>
    public double SqrLength => X * X + Y * Y + Z * Z;
    public double Length => Math.Sqrt(X * X + Y * Y + Z * Z);
    public Vector3 ToVector3() => new((float)X, (float)Y, (float)Z);

    public static double Dot(in Double3 a, in Double3 b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z;
    /// <summary>
    /// Swapping the arguments negates the result: X × Y is +Z, Y × X is -Z.
    /// </summary>
    public static Double3 Cross(in Double3 a, in Double3 b) => new(a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X);
    public static Double3 operator +(in Double3 a, in Double3 b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);
    public static Double3 operator -(in Double3 a, in Double3 b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);
    public static Double3 operator -(in Double3 a) => new(-a.X, -a.Y, -a.Z);
    public static Double3 operator *(in Double3 a, double factor) => new(a.X * factor, a.Y * factor, a.Z * factor);
    /// <summary>
    /// Widening loses nothing, but convert before subtracting, because a Vector3 difference is
    /// already rounded to floats.
    /// </summary>
    public static implicit operator Double3(Vector3 vector) => new(vector.x, vector.y, vector.z);
}
