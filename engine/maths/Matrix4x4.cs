using System;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A 4×4 matrix for column vectors. Element i is in row i mod 4, column i div 4.</summary>
[Serializable]
[StructLayout(LayoutKind.Sequential)]
public struct Matrix4x4 : IEquatable<Matrix4x4>
{
    public float m00, m10, m20, m30;
    public float m01, m11, m21, m31;
    public float m02, m12, m22, m32;
    public float m03, m13, m23, m33;

    public static Matrix4x4 Identity => new() { m00 = 1f, m11 = 1f, m22 = 1f, m33 = 1f };

    public float this[int index]
    {
        readonly get => MemoryMarshal.CreateReadOnlySpan(in m00, 16)[index];
        set => MemoryMarshal.CreateSpan(ref m00, 16)[index] = value;
    }

    public float this[int row, int column]
    {
        readonly get => this[row + column * 4];
        set => this[row + column * 4] = value;
    }

    /// <summary>Creates a matrix that scales first, then rotates, then translates.</summary>
    public static Matrix4x4 Placement(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        float x2 = rotation.x * 2f, y2 = rotation.y * 2f, z2 = rotation.z * 2f;
        float xx = rotation.x * x2, yy = rotation.y * y2, zz = rotation.z * z2;
        float xy = rotation.x * y2, xz = rotation.x * z2, yz = rotation.y * z2;
        float wx = rotation.w * x2, wy = rotation.w * y2, wz = rotation.w * z2;
        return new Matrix4x4
        {
            m00 = (1f - yy - zz) * scale.x, m10 = (xy + wz) * scale.x, m20 = (xz - wy) * scale.x,
            m01 = (xy - wz) * scale.y, m11 = (1f - xx - zz) * scale.y, m21 = (yz + wx) * scale.y,
            m02 = (xz + wy) * scale.z, m12 = (yz - wx) * scale.z, m22 = (1f - xx - yy) * scale.z,
            m03 = position.x, m13 = position.y, m23 = position.z, m33 = 1f,
        };
    }

    public readonly Vector3 Position => new(m03, m13, m23);

    /// <summary>Transforms a point, without dividing by the fourth component.</summary>
    public readonly Vector3 MultiplyPoint(Vector3 point) => new(
        m00 * point.x + m01 * point.y + m02 * point.z + m03,
        m10 * point.x + m11 * point.y + m12 * point.z + m13,
        m20 * point.x + m21 * point.y + m22 * point.z + m23);

    /// <summary>Transforms a direction, without the translation.</summary>
    public readonly Vector3 MultiplyVector(Vector3 vector) => new(
        m00 * vector.x + m01 * vector.y + m02 * vector.z,
        m10 * vector.x + m11 * vector.y + m12 * vector.z,
        m20 * vector.x + m21 * vector.y + m22 * vector.z);

    public static Vector4 operator *(in Matrix4x4 m, Vector4 v) => new(
        m.m00 * v.x + m.m01 * v.y + m.m02 * v.z + m.m03 * v.w,
        m.m10 * v.x + m.m11 * v.y + m.m12 * v.z + m.m13 * v.w,
        m.m20 * v.x + m.m21 * v.y + m.m22 * v.z + m.m23 * v.w,
        m.m30 * v.x + m.m31 * v.y + m.m32 * v.z + m.m33 * v.w);

    // The runtime's matrix type is for row vectors and stored by rows. It therefore has the same sixteen floats in the same order, and only
    // the factors are swapped.
    public static Matrix4x4 operator *(in Matrix4x4 a, in Matrix4x4 b) => From(b.ToNumerics() * a.ToNumerics());

    /// <summary>The inverse matrix, or zeros if there is none.</summary>
    public readonly Matrix4x4 Inverse => System.Numerics.Matrix4x4.Invert(ToNumerics(), out var inverse) ? From(inverse) : default;

    internal readonly System.Numerics.Matrix4x4 ToNumerics() =>
        System.Runtime.CompilerServices.Unsafe.BitCast<Matrix4x4, System.Numerics.Matrix4x4>(this);
    internal static Matrix4x4 From(System.Numerics.Matrix4x4 matrix) =>
        System.Runtime.CompilerServices.Unsafe.BitCast<System.Numerics.Matrix4x4, Matrix4x4>(matrix);

    public readonly bool Equals(Matrix4x4 other) => ToNumerics().Equals(other.ToNumerics());
    public override readonly bool Equals(object? other) => other is Matrix4x4 matrix && Equals(matrix);
    public override readonly int GetHashCode() => ToNumerics().GetHashCode();
    public static bool operator ==(in Matrix4x4 a, in Matrix4x4 b) => a.Equals(b);
    public static bool operator !=(in Matrix4x4 a, in Matrix4x4 b) => !a.Equals(b);
    public override readonly string ToString() =>
        $"{new Vector4(m00, m01, m02, m03)} {new Vector4(m10, m11, m12, m13)} "
        + $"{new Vector4(m20, m21, m22, m23)} {new Vector4(m30, m31, m32, m33)}";
}
