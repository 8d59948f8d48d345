using System;

namespace Engine;

/// <summary>Operations for angles. The engine uses degrees everywhere.</summary>
public static class Angles
{
    public static float ToRadians(float degrees) => degrees * (MathF.PI / 180f);
    public static float ToDegrees(float radians) => radians * (180f / MathF.PI);

    /// <summary>Returns the angle wrapped to [0, 360).</summary>
    public static float Wrap(float degrees)
    {
        var wrapped = degrees - MathF.Floor(degrees / 360f) * 360f;
        // Rounding can turn a tiny negative angle into exactly 360.
        return wrapped >= 360f ? 0f : wrapped;
    }

    /// <summary>Returns the smallest rotation from one angle to another, in (-180, 180].</summary>
    public static float Delta(float from, float to)
    {
        var delta = Wrap(to - from);
        return delta > 180f ? delta - 360f : delta;
    }
}
