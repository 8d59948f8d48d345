using System;
using System.Collections.Generic;
using Engine;

/// <summary>Random decisions, positions and elements from the shared random number generator.</summary>
public static class RandomUtility
{
    public static bool Outcome(float probability) => SharedRandom.Value < probability;

    /// <summary>Returns a uniformly distributed point in a triangle.</summary>
    public static Vector2 InsideTriangle(Vector2 a, Vector2 b, Vector2 c)
    {
        var u = MathF.Sqrt(SharedRandom.Value);
        var v = SharedRandom.Value;
        return a * (1f - u) + b * (u * (1f - v)) + c * (u * v);
    }

    /// <summary>Returns a uniformly distributed point in a ring around zero.</summary>
    public static Vector2 InsideRing(float innerRadius, float outerRadius)
    {
        var radius = MathF.Sqrt(innerRadius * innerRadius + (outerRadius * outerRadius - innerRadius * innerRadius) * SharedRandom.Value);
        var (sine, cosine) = MathF.SinCos(SharedRandom.Value * MathF.Tau);
        return new Vector2(radius * cosine, radius * sine);
    }

    public static T GetRandom<T>(IReadOnlyList<T> elements) => elements[SharedRandom.Range(0, elements.Count)];
}
