/*
 * Supplies the vector arithmetic that Quaternion, Ray and RandomSource build on, and the two
 * length limits that Vector2 and Vector4 also use. The methods are calculated from a few basics:
 * Dot, Cross, SqrLength and Length. Directions without a usable length give a defined result in
 * Normalized, Project and Angle instead of a division by zero. As in Vector2, == has a tolerance,
 * whereas Equals and GetHashCode are exact.
 */
using System;
using System.Globalization;

namespace Engine;

/// <summary>Three floats: a point or direction in space; x right, y up, z forward, left-handed.</summary>
[Serializable]
public struct Vector3 : IEquatable<Vector3>, IFormattable
{
    /// <summary>Two vectors are equal for the == operator if their squared distance is below this value.</summary>
    internal const float EqualSqrDistance = 9.99999944e-11f;

    /// <summary>Vectors up to this length are too short to have a direction; normalising them returns zero.</summary>
    internal const float ShortestDirection = 1e-5f;

    public float x;
    public float y;
    public float z;

    public Vector3(float x, float y, float z = 0f)
    {
        this.x = x;
        this.y = y;
        this.z = z;
    }

    public static Vector3 Zero => default;
    public static Vector3 One => new(1f, 1f, 1f);
    public static Vector3 Right => new(1f, 0f, 0f);
    public static Vector3 Left => new(-1f, 0f, 0f);
    public static Vector3 Up => new(0f, 1f, 0f);
    public static Vector3 Down => new(0f, -1f, 0f);
    public static Vector3 Forward => new(0f, 0f, 1f);
    public static Vector3 Back => new(0f, 0f, -1f);
    /// <summary>
    /// Useful as the start value when searching for a minimum with Min. It isn't equal to itself
    /// with ==, because infinity minus infinity is NaN.
    /// </summary>
    public static Vector3 PositiveInfinity => new(float.PositiveInfinity, float.PositiveInfinity, float.PositiveInfinity);

    public readonly float SqrLength => x * x + y * y + z * z;
    public readonly float Length => MathF.Sqrt(x * x + y * y + z * z);
    public readonly bool IsFinite => float.IsFinite(x) && float.IsFinite(y) && float.IsFinite(z);

    public readonly Vector3 Normalized
    {
        get
        {
            var length = Length;
            // The result for short vectors is exactly zero, and Quaternion relies on this:
            // AngleAxis, LookRotation and FromTo compare its SqrLength with 0 to recognise a
            // missing direction.
            return length > ShortestDirection ? new Vector3(x / length, y / length, z / length) : default;
        }
    }

    public float this[int index]
    {
        readonly get => index switch { 0 => x, 1 => y, 2 => z, _ => throw new ArgumentOutOfRangeException(nameof(index)) };
        set
        {
            switch (index)
            {
                case 0: x = value; break;
                case 1: y = value; break;
                case 2: z = value; break;
                default: throw new ArgumentOutOfRangeException(nameof(index));
            }
        }
    }

    public static float Dot(Vector3 a, Vector3 b) => a.x * b.x + a.y * b.y + a.z * b.z;
    /// <summary>
    /// The order matters, as swapping the arguments negates the result. Cross(Right, Up) is Forward
    /// and Cross(Up, Forward) is Right. Parallel vectors give zero.
    /// </summary>
    public static Vector3 Cross(Vector3 a, Vector3 b) => new(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);
    public static float Distance(Vector3 a, Vector3 b) => (a - b).Length;
    public static Vector3 Scale(Vector3 a, Vector3 b) => new(a.x * b.x, a.y * b.y, a.z * b.z);
    public static Vector3 Min(Vector3 a, Vector3 b) => new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y), MathF.Min(a.z, b.z));
    public static Vector3 Max(Vector3 a, Vector3 b) => new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y), MathF.Max(a.z, b.z));
    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => LerpUnclamped(a, b, Math.Clamp(t, 0f, 1f));
    public static Vector3 LerpUnclamped(Vector3 a, Vector3 b, float t) =>
        new(a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.z + (b.z - a.z) * t);

    /// <summary>Projects a vector onto a direction. The direction can have any length.</summary>
    public static Vector3 Project(Vector3 vector, Vector3 direction)
    {
        var sqrLength = direction.SqrLength;
        // Dividing by the squared length cancels the direction's length, which is contained once
        // in the dot product and once in the direction. For (3, 4, 0) on (2, 0, 0), the factor is
        // 6 / 4 = 1.5 and the result (3, 0, 0). A zero direction gives zero.
        return sqrLength < float.Epsilon ? default : direction * (Dot(vector, direction) / sqrLength);
    }

    /// <summary>
    /// Removes the part along the normal, which can have any length. With a zero normal, the vector
    /// is returned unchanged.
    /// </summary>
    public static Vector3 ProjectOnPlane(Vector3 vector, Vector3 planeNormal) => vector - Project(vector, planeNormal);
    /// <summary>
    /// The normal must have length 1, since nothing here divides by its length. For (1, -1, 0) and
    /// the normal (0, 1, 0), the dot product is -1 and the result (1, 1, 0).
    /// </summary>
    public static Vector3 Reflect(Vector3 vector, Vector3 normal) => vector - normal * (2f * Dot(vector, normal));

    /// <summary>Returns the angle between two directions in degrees, 0 to 180, or 0 if one of them has no length.</summary>
    public static float Angle(Vector3 from, Vector3 to)
    {
        var lengths = MathF.Sqrt(from.SqrLength * to.SqrLength);
        // Rounding can push the quotient slightly beyond 1 for parallel vectors, for which Acos
        // would return NaN; the clamp prevents this.
        return lengths < 1e-15f ? 0f : Angles.ToDegrees(MathF.Acos(Math.Clamp(Dot(from, to) / lengths, -1f, 1f)));
    }

    /// <summary>Like <see cref="Angle"/>, but negative for a negative rotation around the axis.</summary>
    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 axis) =>
        Angle(from, to) * (Dot(axis, Cross(from, to)) < 0f ? -1f : 1f);

    public static Vector3 MoveTowards(Vector3 current, Vector3 target, float maxDistance)
    {
        var way = target - current;
        var length = way.Length;
        // Returning the target itself makes the movement end exactly there, without overshooting.
        // From 0 to 10 with a maximum of 4, the factor is 0.4 and the result 4. A negative maximum
        // moves away from the target, and the second condition then avoids dividing by zero if
        // both points coincide.
        return length <= maxDistance || length < float.Epsilon ? target : current + way * (maxDistance / length);
    }

    public static Vector3 operator +(Vector3 a, Vector3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static Vector3 operator -(Vector3 a, Vector3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);
    public static Vector3 operator -(Vector3 a) => new(-a.x, -a.y, -a.z);
    public static Vector3 operator *(Vector3 a, float factor) => new(a.x * factor, a.y * factor, a.z * factor);
    public static Vector3 operator *(float factor, Vector3 a) => new(a.x * factor, a.y * factor, a.z * factor);
    public static Vector3 operator /(Vector3 a, float divisor) => new(a.x / divisor, a.y / divisor, a.z / divisor);
    /// <summary>
    /// Comparing squares saves the root; the limit corresponds to a distance of about 0.00001. A
    /// vector with a NaN component isn't equal to anything, itself included.
    /// </summary>
    public static bool operator ==(Vector3 a, Vector3 b) => (a - b).SqrLength < EqualSqrDistance;
    public static bool operator !=(Vector3 a, Vector3 b) => !(a == b);

    /// <summary>
    /// Unlike ==, this treats NaN as equal to NaN, so such vectors can still be found in hash
    /// tables.
    /// </summary>
    public readonly bool Equals(Vector3 other) => x.Equals(other.x) && y.Equals(other.y) && z.Equals(other.z);
    public override readonly bool Equals(object? other) => other is Vector3 vector && Equals(vector);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z);
    public override readonly string ToString() => ToString(null, CultureInfo.InvariantCulture);
    public readonly string ToString(string? format, IFormatProvider? provider)
    {
        provider ??= CultureInfo.InvariantCulture;
        return $"({x.ToString(format, provider)}, {y.ToString(format, provider)}, {z.ToString(format, provider)})";
    }
}
