using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Arithmetic that handles infinity and division by zero.</summary>
public static partial class MathUtility
{
    /// <summary>Replaces an infinite value by the largest finite one. NaN is logged and returned unchanged.</summary>
    public static float Safe(float value)
    {
        if (float.IsFinite(value)) return value;
        if (!float.IsNaN(value)) return value > 0f ? float.MaxValue : float.MinValue;
        EngineLog.Error("Value is NaN.");
        return value;
    }

    public static float Clamp(float value, float minimum, float maximum)
    {
        value = Safe(value);
        minimum = Safe(minimum);
        maximum = Safe(maximum);
        return value < minimum ? minimum : value > maximum ? maximum : value;
    }

    public static float Clamp01(float value) => Clamp(value, 0f, 1f);
    public static float ClampPositiveOrZero(float value) => Clamp(value, 0f, float.MaxValue);
    public static int ClampPositiveOrZero(int value) => Math.Max(value, 0);
    public static bool IsPositive(float value) => Safe(value) > 0f;
    public static float Inverse(float value) => Safe(value) == 0f ? float.PositiveInfinity : 1f / value;

    /// <summary>Returns the product, or 0 if either factor is 0, even if the other one is infinite.</summary>
    public static float ZeroCheckingMultiply(float a, float b) => a == 0f || b == 0f ? 0f : a * b;

    public static bool Approximately(float a, float b, float tolerance) => MathF.Abs(b - a) <= tolerance;

    /// <summary>Returns whether two numbers are equal apart from rounding errors.</summary>
    public static bool Approximately(float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8f);
    public static float InverseLerp(double a, double b, double value) => a == b ? 0f : Clamp01((float)((value - a) / (b - a)));

    public static float MapToRange(float value, float valueMin, float valueMax, float newMin, float newMax) =>
        (newMax - newMin) * ((value < valueMin ? valueMin : value > valueMax ? valueMax : value) - valueMin) / (valueMax - valueMin) +
            newMin;

    /// <summary>Returns the remainder with the sign of the divisor.</summary>
    public static float Mod(float a, float n)
    {
        var remainder = a % n;
        return remainder * n < 0f ? remainder + n : remainder;
    }

    /// <summary>Returns a random index other than the current one, or 0 if there is no other.</summary>
    public static int UniqueRandom(int current, int max) => (current + SharedRandom.Range(1, max)) % max;

    public static int UniqueRandom(int current, int min, int max) => min + UniqueRandom(current - min, max - min);

    public static Vector2 RandomOnUnitCircle()
    {
        var (sin, cos) = MathF.SinCos(SharedRandom.Range(0f, MathF.Tau));
        return new Vector2(sin, cos);
    }

    /// <summary>
    /// Returns 1 if the relative direction lies to the right of the base direction, seen from above, -1 if to the left, and otherwise 0.
    /// </summary>
    public static int IsLeftOrRightOf(Vector3 baseDir, Vector3 relativeDir, Vector3 upwards) =>
        SignOrZero(baseDir.z * relativeDir.x - baseDir.x * relativeDir.z);

    // Math.Sign would throw for NaN.
    internal static int SignOrZero(float value) => value > 0f ? 1 : value < 0f ? -1 : 0;
}
