/*
 * Holds four components without giving w a special meaning: it counts in the length, the dot
 * product and equality like the others. Implicit conversions connect it with Vector2 and Vector3,
 * filling missing components with zero and dropping surplus ones. As in those types, == has a
 * tolerance, and Equals matches the hash code. Quaternion uses the formatting here for its own
 * text.
 */
using System;
using System.Globalization;

namespace Engine;

/// <summary>Four floats, the format of shader parameters.</summary>
[Serializable]
public struct Vector4 : IEquatable<Vector4>, IFormattable
{
    public float x;
    public float y;
    public float z;
    public float w;

    /// <summary>
    /// The conversions from Vector2 and Vector3 depend on the default zeros for the components they
    /// leave out.
    /// </summary>
    public Vector4(float x, float y, float z = 0f, float w = 0f)
    {
        this.x = x;
        this.y = y;
        this.z = z;
        this.w = w;
    }

    public static Vector4 Zero => default;
    public static Vector4 One => new(1f, 1f, 1f, 1f);

    public readonly float SqrLength => x * x + y * y + z * z + w * w;
    public readonly float Length => MathF.Sqrt(SqrLength);

    public float this[int index]
    {
        readonly get => index switch { 0 => x, 1 => y, 2 => z, 3 => w, _ => throw new ArgumentOutOfRangeException(nameof(index)) };
        set
        {
            switch (index)
            {
                case 0: x = value; break;
                case 1: y = value; break;
                case 2: z = value; break;
                case 3: w = value; break;
                default: throw new ArgumentOutOfRangeException(nameof(index));
            }
        }
    }

    public static float Dot(Vector4 a, Vector4 b) => a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    public static Vector4 Lerp(Vector4 a, Vector4 b, float t) => LerpUnclamped(a, b, Math.Clamp(t, 0f, 1f));
    /// <summary>
    /// The values for t = 0 and t = 1 are a and b, apart from rounding, because b is reached
    /// through a + (b - a).
    /// </summary>
    public static Vector4 LerpUnclamped(Vector4 a, Vector4 b, float t) => a + (b - a) * t;

    public static Vector4 operator +(Vector4 a, Vector4 b) => new(a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w);
    public static Vector4 operator -(Vector4 a, Vector4 b) => new(a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w);
    public static Vector4 operator -(Vector4 a) => new(-a.x, -a.y, -a.z, -a.w);
    public static Vector4 operator *(Vector4 a, float factor) => new(a.x * factor, a.y * factor, a.z * factor, a.w * factor);
    public static Vector4 operator *(float factor, Vector4 a) => a * factor;
    public static Vector4 operator /(Vector4 a, float divisor) => new(a.x / divisor, a.y / divisor, a.z / divisor, a.w / divisor);
    /// <summary>
    /// The differences of all four components are added up before the comparison, so several small
    /// ones can together exceed the limit: 0.000006 in each gives 1.44e-10, which is above it.
    /// </summary>
    public static bool operator ==(Vector4 a, Vector4 b) => (a - b).SqrLength < Vector3.EqualSqrDistance;
    public static bool operator !=(Vector4 a, Vector4 b) => !(a == b);

    /// <summary>
    /// The result has w = 0. Code that needs a different w, such as 1 for a point, must set it
    /// afterwards.
    /// </summary>
    public static implicit operator Vector4(Vector3 value) => new(value.x, value.y, value.z);
    /// <summary>
    /// Drops w without dividing by it, so a homogeneous coordinate must be divided before the
    /// conversion.
    /// </summary>
    public static implicit operator Vector3(Vector4 value) => new(value.x, value.y, value.z);
    public static implicit operator Vector4(Vector2 value) => new(value.x, value.y);
    public static implicit operator Vector2(Vector4 value) => new(value.x, value.y);

    /// <summary>
    /// Exact, to agree with GetHashCode; values that are equal for == can have different hash
    /// codes.
    /// </summary>
    public readonly bool Equals(Vector4 other) => x.Equals(other.x) && y.Equals(other.y) && z.Equals(other.z) && w.Equals(other.w);
    public override readonly bool Equals(object? other) => other is Vector4 vector && Equals(vector);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z, w);
    public override readonly string ToString() => ToString(null, CultureInfo.InvariantCulture);
    public readonly string ToString(string? format, IFormatProvider? provider)
    {
        // Without a provider, the text doesn't depend on the computer's culture, whose decimal
        // comma would be confused with the separators.
        provider ??= CultureInfo.InvariantCulture;
        return $"({x.ToString(format, provider)}, {y.ToString(format, provider)}, "
            + $"{z.ToString(format, provider)}, {w.ToString(format, provider)})";
    }
}
