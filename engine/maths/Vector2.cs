/*
 * Provides arithmetic on pairs of floats, with the same rules as Vector3, whose two length limits
 * it shares. The operators and static methods return new values; only the fields and the indexer's
 * setter change a vector in place. There are two kinds of equality: the == operator accepts small
 * differences, while Equals and GetHashCode work on the exact components. Implicit conversions let
 * a Vector2 stand in for a Vector3 and the reverse.
 */
using System;
using System.Globalization;

namespace Engine;

/// <summary>Two floats: a point on the screen, a size, or a direction on a plane.</summary>
[Serializable]
public struct Vector2 : IEquatable<Vector2>, IFormattable
{
    public float x;
    public float y;

    public Vector2(float x, float y)
    {
        this.x = x;
        this.y = y;
    }

    public static Vector2 Zero => default;
    public static Vector2 One => new(1f, 1f);
    public static Vector2 Up => new(0f, 1f);
    public static Vector2 Right => new(1f, 0f);

    public readonly float SqrLength => x * x + y * y;
    public readonly float Length => MathF.Sqrt(x * x + y * y);

    public readonly Vector2 Normalized
    {
        get
        {
            var length = Length;
            // The limit keeps tiny vectors from being divided by almost nothing. Callers can test
            // the result for zero to detect a missing direction. A NaN component also gives zero,
            // because the comparison is then false.
            return length > Vector3.ShortestDirection ? new Vector2(x / length, y / length) : default;
        }
    }

    public float this[int index]
    {
        readonly get => index switch { 0 => x, 1 => y, _ => throw new ArgumentOutOfRangeException(nameof(index)) };
        set
        {
            switch (index)
            {
                case 0: x = value; break;
                case 1: y = value; break;
                default: throw new ArgumentOutOfRangeException(nameof(index));
            }
        }
    }

    public static float Dot(Vector2 a, Vector2 b) => a.x * b.x + a.y * b.y;
    public static float Distance(Vector2 a, Vector2 b) => (a - b).Length;
    public static Vector2 Scale(Vector2 a, Vector2 b) => new(a.x * b.x, a.y * b.y);
    public static Vector2 Min(Vector2 a, Vector2 b) => new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y));
    public static Vector2 Max(Vector2 a, Vector2 b) => new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y));
    public static Vector2 Lerp(Vector2 a, Vector2 b, float t) => LerpUnclamped(a, b, Math.Clamp(t, 0f, 1f));
    /// <summary>
    /// Without the clamp of Lerp, t outside 0 to 1 extrapolates: from 10 to 20, t = 1.5 gives 25.
    /// </summary>
    public static Vector2 LerpUnclamped(Vector2 a, Vector2 b, float t) => new(a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t);

    public static Vector2 operator +(Vector2 a, Vector2 b) => new(a.x + b.x, a.y + b.y);
    public static Vector2 operator -(Vector2 a, Vector2 b) => new(a.x - b.x, a.y - b.y);
    public static Vector2 operator -(Vector2 a) => new(-a.x, -a.y);
    public static Vector2 operator *(Vector2 a, float factor) => new(a.x * factor, a.y * factor);
    public static Vector2 operator *(float factor, Vector2 a) => new(a.x * factor, a.y * factor);
    public static Vector2 operator /(Vector2 a, float divisor) => new(a.x / divisor, a.y / divisor);
    /// <summary>
    /// Equality with a tolerance isn't transitive: x values 0, 0.000008 and 0.000016 are equal to
    /// their neighbours, but the first and last differ.
    /// </summary>
    public static bool operator ==(Vector2 a, Vector2 b) => (a - b).SqrLength < Vector3.EqualSqrDistance;
    public static bool operator !=(Vector2 a, Vector2 b) => !(a == b);

    // Both conversions between Vector2 and Vector3 are declared in Vector2, because code that looks them up by reflection expects them
    // there.
    public static implicit operator Vector2(Vector3 value) => new(value.x, value.y);
    /// <summary>
    /// A Vector3 that is converted to Vector2 and back has lost its z, and the compiler asks for no
    /// cast in either direction.
    /// </summary>
    public static implicit operator Vector3(Vector2 value) => new(value.x, value.y, 0f);

    /// <summary>
    /// Exact, so that equal vectors have equal hash codes. Two vectors that are equal for == can
    /// therefore be different keys in a dictionary.
    /// </summary>
    public readonly bool Equals(Vector2 other) => x.Equals(other.x) && y.Equals(other.y);
    public override readonly bool Equals(object? other) => other is Vector2 vector && Equals(vector);
    public override readonly int GetHashCode() => HashCode.Combine(x, y);
    public override readonly string ToString() => ToString(null, CultureInfo.InvariantCulture);
    public readonly string ToString(string? format, IFormatProvider? provider) =>
        $"({x.ToString(format, provider ?? CultureInfo.InvariantCulture)}, {y.ToString(format, provider ?? CultureInfo.InvariantCulture)})";
}
