/*
 * Supplies the scalar constants and functions that expressions can use by name. Each public member
 * carries an EnvironmentMember attribute, through which EnvironmentNamespace finds it by
 * reflection, so no separate list of functions has to be kept. Overloads share one attribute path
 * and are told apart by their parameter types.
 */
using System;
using System.Numerics;
using QuenbyCore.Utility;

namespace QuenbyCore.PlayScript.Libraries;

/// <summary>The mathematical functions for expressions. Trigonometric functions use radians, all others degrees.</summary>
public static class Math
{
    /// <summary>
    /// What follows this prefix is the name in expressions. As it comes from nameof, renaming a
    /// member here also changes the name that expressions must use.
    /// </summary>
    private const string Scalar = "Math/Scalar/";
    private const int HighestPower = 1 << 30;

    // Added to results that may be negative zero, to make them positive.
    private const float PositiveZero = 0f;

    // Not declared as a constant, because the compiler would then do the comparison itself. At run time, the comparison shows whether the
    // processor supports subnormal numbers.
    private static readonly float SmallestNormal = 1.17549435e-38f;

    [EnvironmentMember(Scalar + nameof(PI))]
    public const float PI = MathF.PI;

    [EnvironmentMember(Scalar + nameof(Infinity))]
    public const float Infinity = float.PositiveInfinity;

    [EnvironmentMember(Scalar + nameof(NegativeInfinity))]
    public const float NegativeInfinity = float.NegativeInfinity;

    [EnvironmentMember(Scalar + nameof(Deg2Rad))]
    public const float Deg2Rad = PI / 180f;

    [EnvironmentMember(Scalar + nameof(Rad2Deg))]
    public const float Rad2Deg = 180f / PI;

    /// <summary>
    /// Must stay below SmallestNormal, because static fields are initialized in textual order and
    /// it would otherwise read 0. If halving gives 0, subnormal numbers are flushed and the
    /// smallest normal number is used.
    /// </summary>
    [EnvironmentMember(Scalar + nameof(Epsilon))]
    public static readonly float Epsilon = SmallestNormal / 2f > 0f ? float.Epsilon : SmallestNormal;

    [EnvironmentMember(Scalar + nameof(Abs))]
    public static float Abs(float f) => MathF.Abs(f);

    [EnvironmentMember(Scalar + nameof(Abs))]
    public static float Abs(int f) => f < 0 ? unchecked(-f) : f;

    [EnvironmentMember(Scalar + nameof(Sin))]
    public static float Sin(float f) => MathF.Sin(f);

    [EnvironmentMember(Scalar + nameof(Cos))]
    public static float Cos(float f) => MathF.Cos(f);

    [EnvironmentMember(Scalar + nameof(Tan))]
    public static float Tan(float f) => MathF.Tan(f);

    [EnvironmentMember(Scalar + nameof(Asin))]
    public static float Asin(float f) => MathF.Asin(f);

    [EnvironmentMember(Scalar + nameof(Acos))]
    public static float Acos(float f) => MathF.Acos(f);

    [EnvironmentMember(Scalar + nameof(Atan))]
    public static float Atan(float f) => MathF.Atan(f);

    [EnvironmentMember(Scalar + nameof(Atan2))]
    public static float Atan2(float y, float x) => MathF.Atan2(y, x);

    [EnvironmentMember(Scalar + nameof(Sqrt))]
    public static float Sqrt(float f) => MathF.Sqrt(f);

    [EnvironmentMember(Scalar + nameof(Exp))]
    public static float Exp(float power) => MathF.Exp(power);

    [EnvironmentMember(Scalar + nameof(Pow))]
    public static float Pow(float f, float p) => MathF.Pow(f, p);

    [EnvironmentMember(Scalar + nameof(Log))]
    public static float Log(float f) => MathF.Log(f);

    /// <summary>
    /// The second argument is the base: Log(8, 2) is 3. System must be written out, because Math
    /// alone means this class.
    /// </summary>
    [EnvironmentMember(Scalar + nameof(Log))]
    public static float Log(float f, float p) => (float)System.Math.Log(f, p);

    [EnvironmentMember(Scalar + nameof(Log10))]
    public static float Log10(float f) => MathF.Log10(f);

    [EnvironmentMember(Scalar + nameof(Ceil))]
    public static float Ceil(float f) => MathF.Ceiling(f) + PositiveZero;

    [EnvironmentMember(Scalar + nameof(Floor))]
    public static float Floor(float f) => MathF.Floor(f) + PositiveZero;

    /// <summary>
    /// Halves go to the nearest even number: 2.5 gives 2 and 3.5 gives 4.
    /// </summary>
    [EnvironmentMember(Scalar + nameof(Round))]
    public static float Round(float f) => MathF.Round(f) + PositiveZero;

    [EnvironmentMember(Scalar + nameof(Sign))]
    public static float Sign(float f) => f >= 0f ? 1f : -1f;

    [EnvironmentMember(Scalar + nameof(Clamp))]
    public static float Clamp(float value, float min, float max) => value < min ? min : value > max ? max : value;

    [EnvironmentMember(Scalar + nameof(Clamp))]
    public static int Clamp(int value, int min, int max) => value < min ? min : value > max ? max : value;

    [EnvironmentMember(Scalar + nameof(Clamp01))]
    public static float Clamp01(float value) => Clamp(value, 0f, 1f);

    [EnvironmentMember(Scalar + nameof(Min))]
    public static int Min(int a, int b) => a < b ? a : b;

    [EnvironmentMember(Scalar + nameof(Max))]
    public static int Max(int a, int b) => a > b ? a : b;

    [EnvironmentMember(Scalar + nameof(Min))]
    public static float Min(float a, float b) => a < b ? a : b;

    [EnvironmentMember(Scalar + nameof(Max))]
    public static float Max(float a, float b) => a > b ? a : b;

    [EnvironmentMember(Scalar + nameof(Lerp))]
    public static float Lerp(float a, float b, float t) => LerpUnclamped(a, b, Clamp01(t));

    [EnvironmentMember(Scalar + nameof(LerpUnclamped))]
    public static float LerpUnclamped(float a, float b, float t) => a + (b - a) * t;

    /// <summary>
    /// Equal limits would divide by zero. The limits may be in falling order: InverseLerp(10, 0, 5)
    /// is -5 / -10 = 0.5.
    /// </summary>
    [EnvironmentMember(Scalar + nameof(InverseLerp))]
    public static float InverseLerp(float a, float b, float value) => a == b ? 0f : Clamp01((value - a) / (b - a));

    [EnvironmentMember(Scalar + nameof(SmoothStep))]
    public static float SmoothStep(float from, float to, float t)
    {
        t = Clamp01(t);
        // Flattens the curve at both ends: 0.25 becomes 0.0625 * 2.5 = 0.15625, while 0.5 stays
        // 0.5.
        t = t * t * (3f - 2f * t);
        return to * t + from * (1f - t);
    }

    /// <summary>
    /// Floor instead of a remainder keeps negative input in range: for t = -1 and length = 3, -1 -
    /// (-1 * 3) gives 2. Clamp removes rounding errors at the limits.
    /// </summary>
    [EnvironmentMember(Scalar + nameof(Repeat))]
    public static float Repeat(float t, float length) => Clamp(t - MathF.Floor(t / length) * length, 0f, length);

    /// <summary>
    /// Rises and falls over twice the length: for t = 4 and length = 3, Repeat gives 4 and the
    /// result is 3 - |4 - 3| = 2.
    /// </summary>
    [EnvironmentMember(Scalar + nameof(PingPong))]
    public static float PingPong(float t, float length) => length - MathF.Abs(Repeat(t, length * 2f) - length);

    [EnvironmentMember(Scalar + nameof(DeltaAngle))]
    public static float DeltaAngle(float current, float target) => MathUtility.DeltaAngle(current, target);

    [EnvironmentMember(Scalar + nameof(LerpAngle))]
    public static float LerpAngle(float a, float b, float t) => a + DeltaAngle(a, b) * Clamp01(t);

    [EnvironmentMember(Scalar + nameof(MoveTowards))]
    public static float MoveTowards(float current, float target, float maxDelta) =>
        MathF.Abs(target - current) <= maxDelta ? target : current + Sign(target - current) * maxDelta;

    [EnvironmentMember(Scalar + nameof(MoveTowardsAngle))]
    public static float MoveTowardsAngle(float current, float target, float maxDelta)
    {
        var delta = DeltaAngle(current, target);
        // Strictly within reach, target itself is returned. Otherwise the step aims at current +
        // delta, which can differ from target by full turns, so that it follows the direction from
        // DeltaAngle.
        return -maxDelta < delta && delta < maxDelta ? target : MoveTowards(current, current + delta, maxDelta);
    }

    /// <summary>
    /// The tolerance grows with the larger magnitude, to about 0.001 at 1000. Near zero, Epsilon *
    /// 8 takes over, because the relative part would vanish.
    /// </summary>
    [EnvironmentMember(Scalar + nameof(Approximately))]
    public static bool Approximately(float a, float b) => MathF.Abs(b - a) < Max(1e-6f * Max(MathF.Abs(a), MathF.Abs(b)), Epsilon * 8f);

    [EnvironmentMember(Scalar + nameof(Gamma))]
    public static float Gamma(float value, float absmax, float gamma)
    {
        var size = MathF.Abs(value);
        // Works on the size, because Pow gives NaN for a negative base with a fractional exponent;
        // the sign is restored afterwards. Sizes above absmax stay unchanged. Gamma(-0.5, 1, 2)
        // gives -0.25.
        if (size <= absmax) size = MathF.Pow(size / absmax, gamma) * absmax;
        return value < 0f ? -size : size;
    }

    /// <summary>
    /// Negative values take the linear branch, so Pow doesn't get a negative base. 0.04045 / 12.92
    /// is about 0.0031308, the limit in LinearToGammaSpace.
    /// </summary>
    [EnvironmentMember(Scalar + nameof(GammaToLinearSpace))]
    public static float GammaToLinearSpace(float value) => value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);

    [EnvironmentMember(Scalar + nameof(LinearToGammaSpace))]
    public static float LinearToGammaSpace(float value) =>
        value <= 0.0031308f ? value * 12.92f : 1.055f * MathF.Pow(value, 1f / 2.4f) - 0.055f;

    [EnvironmentMember(Scalar + nameof(ClosestPowerOfTwo))]
    public static int ClosestPowerOfTwo(int value)
    {
        var next = NextPowerOfTwo(value);
        // Ties go up: for 6, next is 8 and 2 < 2 is false. For zero and negative values next is 1,
        // and the result is 1 / 2 = 0.
        return value - next / 2 < next - value ? next / 2 : next;
    }

    /// <summary>
    /// Values below 1 give 1. 2^30 is the highest power of two that an int holds; rounding a larger
    /// value up would give 2^31, which the cast makes negative.
    /// </summary>
    [EnvironmentMember(Scalar + nameof(NextPowerOfTwo))]
    public static int NextPowerOfTwo(int value) =>
        value > HighestPower ? HighestPower : (int)BitOperations.RoundUpToPowerOf2((uint)Max(value, 1));

    [EnvironmentMember(Scalar + nameof(IsPowerOfTwo))]
    public static bool IsPowerOfTwo(int value) => BitOperations.IsPow2(value);

    [EnvironmentMember(Scalar + nameof(PerlinNoise))]
    public static float PerlinNoise(float x, float y) => Engine.PerlinNoise.At(x, y);
}
