using System;

namespace Engine;

/// <summary>Degrees and radians; the whole engine speaks degrees.</summary>
public static class Angles
{
    public static float ToRadians(float degrees) => degrees * (MathF.PI / 180f);
    public static float ToDegrees(float radians) => radians * (180f / MathF.PI);

    /// <summary>The same direction as an angle in [0, 360).</summary>
    public static float Wrap(float degrees)
    {
        var wrapped = degrees - MathF.Floor(degrees / 360f) * 360f;
        // A tiny negative angle rounds up to a full turn.
        return wrapped >= 360f ? 0f : wrapped;
    }

    /// <summary>The shortest way from one angle to another, in (-180, 180].</summary>
    public static float Delta(float from, float to)
    {
        var delta = Wrap(to - from);
        return delta > 180f ? delta - 360f : delta;
    }
}
