using System;
using System.Globalization;

namespace Engine;

/// <summary>A rotation. The product a × b applies b first.</summary>
[Serializable]
public struct Quaternion : IEquatable<Quaternion>, IFormattable
{
    /// <summary>
    /// Dot product above which the == operator treats two rotations as equal. A quaternion and its negation therefore aren't equal,
    /// although they describe the same rotation.
    /// </summary>
    private const float EqualDot = 0.999999f;

    public float x;
    public float y;
    public float z;
    public float w;

    public Quaternion(float x, float y, float z, float w)
    {
        this.x = x;
        this.y = y;
        this.z = z;
        this.w = w;
    }

    public static Quaternion Identity => new(0f, 0f, 0f, 1f);

    public static float Dot(Quaternion a, Quaternion b) => a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;

    /// <summary>The rotation normalised to length 1, or the identity if the length is 0.</summary>
    public readonly Quaternion Normalized
    {
        get
        {
            var length = MathF.Sqrt(Dot(this, this));
            return length < float.Epsilon ? Identity : new Quaternion(x / length, y / length, z / length, w / length);
        }
    }

    public static Quaternion Inverse(Quaternion rotation) => new(-rotation.x, -rotation.y, -rotation.z, rotation.w);

    public static Quaternion AngleAxis(float degrees, Vector3 axis)
    {
        var unit = axis.Normalized;
        if (unit.SqrLength == 0f) return Identity;
        var (sin, cos) = MathF.SinCos(Angles.ToRadians(degrees) * 0.5f);
        return new Quaternion(unit.x * sin, unit.y * sin, unit.z * sin, cos);
    }

    /// <summary>
    /// Returns the rotation's axis and its angle in degrees, 0 to 360. Without a rotation, the axis is <see cref="Vector3.Right"/>.
    /// </summary>
    public readonly void ToAngleAxis(out float degrees, out Vector3 axis)
    {
        var unit = Normalized;
        var sin = MathF.Sqrt(MathF.Max(0f, 1f - unit.w * unit.w));
        degrees = Angles.ToDegrees(2f * MathF.Atan2(sin, unit.w));
        axis = sin < 1e-5f ? Vector3.Right : new Vector3(unit.x / sin, unit.y / sin, unit.z / sin);
    }

    /// <summary>Creates a rotation from degrees, applied in the order z, x, y.</summary>
    public static Quaternion Euler(float x, float y, float z)
    {
        var (sx, cx) = MathF.SinCos(Angles.ToRadians(x) * 0.5f);
        var (sy, cy) = MathF.SinCos(Angles.ToRadians(y) * 0.5f);
        var (sz, cz) = MathF.SinCos(Angles.ToRadians(z) * 0.5f);
        return new Quaternion(
            cy * sx * cz + sy * cx * sz,
            sy * cx * cz - cy * sx * sz,
            cy * cx * sz - sy * sx * cz,
            cy * cx * cz + sy * sx * sz);
    }

    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.x, degrees.y, degrees.z);

    /// <summary>The angles in [0, 360) around x, y and z from which <see cref="Euler(Vector3)"/> creates this rotation.</summary>
    public readonly Vector3 EulerAngles
    {
        get
        {
            var q = Normalized;
            var sinX = 2f * (q.w * q.x - q.y * q.z);
            float ax, ay, az;
            if (MathF.Abs(sinX) > 0.999999f)
            {
                // Looking straight up or down, y and z rotate around the same axis. The y angle then contains both.
                ax = MathF.CopySign(90f, sinX);
                ay = Angles.ToDegrees(MathF.Atan2(2f * (q.w * q.y - q.x * q.z), 1f - 2f * (q.y * q.y + q.z * q.z)));
                az = 0f;
            }
            else
            {
                ax = Angles.ToDegrees(MathF.Asin(sinX));
                ay = Angles.ToDegrees(MathF.Atan2(2f * (q.w * q.y + q.x * q.z), 1f - 2f * (q.x * q.x + q.y * q.y)));
                az = Angles.ToDegrees(MathF.Atan2(2f * (q.w * q.z + q.x * q.y), 1f - 2f * (q.x * q.x + q.z * q.z)));
            }

            return new Vector3(Angles.Wrap(ax), Angles.Wrap(ay), Angles.Wrap(az));
        }
    }

    /// <summary>
    /// Returns the rotation that looks in the forward direction, with its up axis as close as possible to the given one. Returns the
    /// identity for a zero direction.
    /// </summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        var ahead = forward.Normalized;
        if (ahead.SqrLength == 0f) return Identity;
        var right = Vector3.Cross(up, ahead).Normalized;
        if (right.SqrLength == 0f) return FromTo(Vector3.Forward, ahead);
        return FromAxes(right, Vector3.Cross(ahead, right), ahead);
    }

    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Vector3.Up);

    /// <summary>Returns the smallest rotation that turns one direction into another.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        var a = from.Normalized;
        var b = to.Normalized;
        if (a.SqrLength == 0f || b.SqrLength == 0f) return Identity;
        var dot = Vector3.Dot(a, b);
        if (dot < -0.999999f)
        {
            var side = Vector3.Cross(Vector3.Up, a);
            return AngleAxis(180f, side.SqrLength < 1e-6f ? Vector3.Right : side);
        }

        var cross = Vector3.Cross(a, b);
        return new Quaternion(cross.x, cross.y, cross.z, 1f + dot).Normalized;
    }

    /// <summary>Creates a rotation from its three axes, which must be perpendicular and have length 1.</summary>
    public static Quaternion FromAxes(Vector3 right, Vector3 up, Vector3 forward)
    {
        var trace = right.x + up.y + forward.z;
        Quaternion q;
        if (trace > 0f)
        {
            var s = MathF.Sqrt(trace + 1f) * 2f;
            q = new Quaternion((up.z - forward.y) / s, (forward.x - right.z) / s, (right.y - up.x) / s, 0.25f * s);
        }
        else if (right.x > up.y && right.x > forward.z)
        {
            var s = MathF.Sqrt(1f + right.x - up.y - forward.z) * 2f;
            q = new Quaternion(0.25f * s, (up.x + right.y) / s, (forward.x + right.z) / s, (up.z - forward.y) / s);
        }
        else if (up.y > forward.z)
        {
            var s = MathF.Sqrt(1f + up.y - right.x - forward.z) * 2f;
            q = new Quaternion((up.x + right.y) / s, 0.25f * s, (forward.y + up.z) / s, (forward.x - right.z) / s);
        }
        else
        {
            var s = MathF.Sqrt(1f + forward.z - right.x - up.y) * 2f;
            q = new Quaternion((forward.x + right.z) / s, (forward.y + up.z) / s, 0.25f * s, (right.y - up.x) / s);
        }

        return q.Normalized;
    }

    /// <summary>Returns the angle between two rotations in degrees, 0 to 180.</summary>
    public static float Angle(Quaternion a, Quaternion b)
    {
        var dot = MathF.Min(MathF.Abs(Dot(a, b)), 1f);
        return dot > EqualDot ? 0f : Angles.ToDegrees(2f * MathF.Acos(dot));
    }

    public static Quaternion Lerp(Quaternion a, Quaternion b, float t) => LerpUnclamped(a, b, Math.Clamp(t, 0f, 1f));

    public static Quaternion LerpUnclamped(Quaternion a, Quaternion b, float t)
    {
        var target = Dot(a, b) < 0f ? -t : t;
        var rest = 1f - t;
        return new Quaternion(a.x * rest + b.x * target, a.y * rest + b.y * target, a.z * rest + b.z * target,
            a.w * rest + b.w * target).Normalized;
    }

    public static Quaternion Slerp(Quaternion a, Quaternion b, float t) => SlerpUnclamped(a, b, Math.Clamp(t, 0f, 1f));

    public static Quaternion SlerpUnclamped(Quaternion a, Quaternion b, float t)
    {
        var dot = Dot(a, b);
        var sign = dot < 0f ? -1f : 1f;
        dot *= sign;
        if (dot > 0.9995f) return LerpUnclamped(a, b, t);
        var angle = MathF.Acos(dot);
        var sin = MathF.Sin(angle);
        var from = MathF.Sin((1f - t) * angle) / sin;
        var to = MathF.Sin(t * angle) / sin * sign;
        return new Quaternion(a.x * from + b.x * to, a.y * from + b.y * to, a.z * from + b.z * to, a.w * from + b.w * to);
    }

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees)
    {
        var angle = Angle(from, to);
        return angle <= maxDegrees ? to : SlerpUnclamped(from, to, maxDegrees / angle);
    }

    public static Quaternion operator *(Quaternion a, Quaternion b) => new(
        a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y,
        a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
        a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x,
        a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z);

    public static Vector3 operator *(Quaternion rotation, Vector3 vector)
    {
        // Expanded form of v + 2w(q × v) + 2q × (q × v).
        var tx = 2f * (rotation.y * vector.z - rotation.z * vector.y);
        var ty = 2f * (rotation.z * vector.x - rotation.x * vector.z);
        var tz = 2f * (rotation.x * vector.y - rotation.y * vector.x);
        return new Vector3(
            vector.x + rotation.w * tx + (rotation.y * tz - rotation.z * ty),
            vector.y + rotation.w * ty + (rotation.z * tx - rotation.x * tz),
            vector.z + rotation.w * tz + (rotation.x * ty - rotation.y * tx));
    }

    public static bool operator ==(Quaternion a, Quaternion b) => Dot(a, b) > EqualDot;
    public static bool operator !=(Quaternion a, Quaternion b) => !(a == b);

    public readonly bool Equals(Quaternion other) => x.Equals(other.x) && y.Equals(other.y) && z.Equals(other.z) && w.Equals(other.w);
    public override readonly bool Equals(object? other) => other is Quaternion rotation && Equals(rotation);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z, w);
    public override readonly string ToString() => ToString(null, CultureInfo.InvariantCulture);
    public readonly string ToString(string? format, IFormatProvider? provider) => new Vector4(x, y, z, w).ToString(format, provider);
}
