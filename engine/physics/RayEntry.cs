using System;

namespace Engine;

/// <summary>Calculates where an infinite line enters a shape centred at the origin. The distance can be negative.</summary>
internal static class RayEntry
{
    public static bool Ball(Vector3 near, Vector3 direction, float radius, out float distance, out Vector3 normal)
    {
        var middle = -Vector3.Dot(near, direction);
        var rest = radius * radius - (near + direction * middle).SqrLength;
        distance = 0f;
        normal = default;
        if (rest < 0f) return false;
        distance = middle - MathF.Sqrt(rest);
        normal = (near + direction * distance) / radius;
        return true;
    }

    public static bool Capsule(Vector3 near, Vector3 direction, Vector3 half, float radius, out float distance, out Vector3 normal)
    {
        distance = 0f;
        normal = default;
        var length = half.Length;
        var axis = length > 0f ? half / length : Vector3.Up;
        var along = Vector3.Dot(direction, axis);
        // Tests the capsule's round side wall first. The wall is part of an infinite cylinder, which is a circle when seen along its axis.
        var across = direction - axis * along;
        var side = near - axis * Vector3.Dot(near, axis);
        var sqrSpeed = across.SqrLength;
        var height = along > 0f ? float.NegativeInfinity : float.PositiveInfinity;
        if (sqrSpeed > 1e-12f)
        {
            var middle = -Vector3.Dot(side, across) / sqrSpeed;
            var rest = radius * radius - (side + across * middle).SqrLength;
            if (rest < 0f) return false;
            distance = middle - MathF.Sqrt(rest / sqrSpeed);
            height = Vector3.Dot(near, axis) + along * distance;
            if (MathF.Abs(height) <= length)
            {
                normal = (side + across * distance) / radius;
                return true;
            }
        }

        // The ray enters the capsule's infinite cylinder beyond one end of the capsule, so it can only hit the sphere at that end.
        return Ball(near - (height > 0f ? half : -half), direction, radius, out distance, out normal);
    }

    /// <summary>Tests a box that is given by three vectors from its centre to its sides.</summary>
    public static bool Box(Vector3 near, Vector3 direction, Vector3 a, Vector3 b, Vector3 c, out float distance, out Vector3 normal)
    {
        distance = float.NegativeInfinity;
        normal = default;
        var leave = float.PositiveInfinity;
        return Slab(a, near, direction, ref distance, ref leave, ref normal)
            && Slab(b, near, direction, ref distance, ref leave, ref normal)
            && Slab(c, near, direction, ref distance, ref leave, ref normal);
    }

    private static bool Slab(Vector3 half, Vector3 near, Vector3 direction, ref float enter, ref float leave, ref Vector3 normal)
    {
        var length = half.Length;
        var axis = half / length;
        float at = Vector3.Dot(near, axis), speed = Vector3.Dot(direction, axis);
        if (MathF.Abs(speed) < 1e-9f) return MathF.Abs(at) <= length;
        var sign = MathF.Sign(speed);
        float first = (-sign * length - at) / speed, last = (sign * length - at) / speed;
        if (first > enter)
        {
            enter = first;
            normal = axis * -sign;
        }

        leave = MathF.Min(leave, last);
        return enter <= leave;
    }
}
