/*
 * Sends a progress value through a selectable easing curve and blends numbers, vectors or
 * rotations with the result. Get limits the progress if asked to, picks the curve from a table by
 * the number of the enum value, and the overloads with two end points pass the eased value on to
 * Lerp. The curves are pure functions that share only constants, so they can be called in any
 * order. A new curve needs the same position in the table as in the enum, or the later values
 * select the wrong function.
 */
using System;
using Engine;

namespace Quenby.Launcher;

/// <summary>
/// Easing functions from 0 to 1. The in-out functions use an ease-in for the first half and an ease-out for the second half.
/// </summary>
public static class Interpolate
{
    public const float E = 2.7182817f;
    public const float HALF = 0.5f;
    public const float ONE = 1f;
    public const float TWO = 2f;
    public const float HALF_PI = 1.5707964f;
    public const float TWO_PI = 6.2831855f;
    /// <summary>
    /// Progress from 0 to 1 is stretched to -6 to 6, where the logistic function runs from about
    /// 0.0025 to 0.9975.
    /// </summary>
    public const float LOGISTIC_RANGE = 6f;
    public const float BACK_VALUE = 1.70158f;
    public const float ELASTIC_P = 0.3f;
    /// <summary>
    /// A quarter of ELASTIC_P, which shifts the sine by a quarter wave so that ElasticEaseOut
    /// begins at 0.
    /// </summary>
    public const float ELASTIC_S = 0.075f;
    /// <summary>
    /// The ends of the first three arcs, at 4/11, 8/11 and 10/11 of the time.
    /// </summary>
    public const float BOUNCE_LIMIT_0 = 0.36363637f, BOUNCE_LIMIT_1 = 0.72727275f, BOUNCE_LIMIT_2 = 0.90909094f;
    /// <summary>
    /// This is (11/4)², so the first arc reaches 1 exactly at 4/11.
    /// </summary>
    public const float BOUNCE_PRIMARY = 7.5625f;
    /// <summary>
    /// The lowest points of the later arcs, each midway between its two limits: 6/11, 9/11 and
    /// 10.5/11.
    /// </summary>
    public const float BOUNCE_SECONDARY_1 = 0.54545456f, BOUNCE_SECONDARY_2 = 0.8181818f, BOUNCE_SECONDARY_3 = 0.95454544f;
    /// <summary>
    /// The values at those lowest points: 1 - 1/4, 1 - 1/16 and 1 - 1/64.
    /// </summary>
    public const float BOUNCE_TERTIARY_1 = 0.75f, BOUNCE_TERTIARY_2 = 0.9375f, BOUNCE_TERTIARY_3 = 0.984375f;

    /// <summary>The easing functions, in the order of the values of <see cref="Interpolation"/>.</summary>
    private static readonly Func<float, float>[] Curves =
    [
        Linear, Logistic,
        SineEaseIn, SineEaseOut, SineEaseInOut,
        QuadraticEaseIn, QuadraticEaseOut, QuadraticEaseInOut,
        CubicEaseIn, CubicEaseOut, CubicEaseInOut,
        QuarticEaseIn, QuarticEaseOut, QuarticEaseInOut,
        QuinticEaseIn, QuinticEaseOut, QuinticEaseInOut,
        ExpoEaseIn, ExpoEaseOut, ExpoEaseInOut,
        CircularEaseIn, CircularEaseOut, CircularEaseInOut,
        BackEaseIn, BackEaseOut, BackEaseInOut,
        ElasticEaseIn, ElasticEaseOut, ElasticEaseInOut,
        BounceEaseIn, BounceEaseOut, BounceEaseInOut,
    ];

    public enum Range
    {
        /// <summary>The progress is limited to 0 to 1 before easing.</summary>
        Clamped = 0,
        /// <summary>
        /// The progress reaches the curve unchanged, so the caller must choose a curve that is
        /// defined there: at 1.5, QuadraticEaseIn gives 2.25, but the square root in CircularEaseIn
        /// gives NaN.
        /// </summary>
        Any = 1,
    }

    public static float Get(Interpolation interpolation, float t) => Get(interpolation, Range.Clamped, t);

    public static float Get(Interpolation interpolation, Range range, float t)
    {
        if (range == Range.Clamped) t = Math.Clamp(t, 0f, 1f);
        // As an unsigned number a negative value becomes huge, so one comparison rejects values on
        // both sides of the table.
        if ((uint)interpolation < (uint)Curves.Length) return Curves[(int)interpolation](t);
        EngineLog.Warning($"Interpolation: {interpolation} is unhandled. Defaulting to linear.");
        return t;
    }

    /// <summary>
    /// Interpolates between two numbers. Unlike with vectors, the result always lies between them, even if the easing function overshoots.
    /// </summary>
    public static float Get(float from, float to, float t, Interpolation interpolation, Range range = Range.Clamped) =>
        Lerp(from, to, Get(interpolation, range, t));

    public static Vector2 Get(Vector2 from, Vector2 to, float t, Interpolation interpolation, Range range = Range.Clamped) =>
        Lerp(from, to, Get(interpolation, range, t));

    public static Vector3 Get(Vector3 from, Vector3 to, float t, Interpolation interpolation, Range range = Range.Clamped) =>
        Lerp(from, to, Get(interpolation, range, t));

    public static Quaternion Get(Quaternion from, Quaternion to, float t, Interpolation interpolation, Range range = Range.Clamped) =>
        Lerp(from, to, Get(interpolation, range, t));

    public static float Lerp(float from, float to, float t) => from + (to - from) * Math.Clamp(t, 0f, 1f);
    /// <summary>
    /// The factor isn't limited, so that curves can overshoot: BackEaseIn gives about -0.088 at
    /// 0.5, which puts a move from 0 to 100 at about -8.8.
    /// </summary>
    public static Vector2 Lerp(Vector2 from, Vector2 to, float t) => from + (to - from) * t;
    public static Vector3 Lerp(Vector3 from, Vector3 to, float t) => from + (to - from) * t;
    public static Quaternion Lerp(Quaternion from, Quaternion to, float t) => Quaternion.Lerp(from, to, t);

    public static float Linear(float t) => t;
    public static float NoRangeLogistic(float t) => ONE / (ONE + MathF.Pow(E, -t));
    /// <summary>
    /// The ends are set explicitly, because the logistic function only approaches 0 and 1. The
    /// middle, 0.5, becomes input 0 and gives 0.5.
    /// </summary>
    public static float Logistic(float t) => t <= 0f ? 0f : t >= 1f ? 1f : NoRangeLogistic(TWO * LOGISTIC_RANGE * t - LOGISTIC_RANGE);

    public static float SineEaseIn(float t) => ONE - MathF.Cos(t * HALF_PI);
    public static float SineEaseOut(float t) => MathF.Sin(t * HALF_PI);
    public static float SineEaseInOut(float t) => Join(t, SineEaseIn, SineEaseOut);

    public static float QuadraticEaseIn(float t) => t * t;
    /// <summary>
    /// An ease-out is the ease-in mirrored in both time and value: 0.25 gives 1 - 0.75² = 0.4375.
    /// </summary>
    public static float QuadraticEaseOut(float t) => ONE - QuadraticEaseIn(ONE - t);
    /// <summary>
    /// For example, 0.25 gives half of the ease-in at 0.5, which is 0.125, and 0.75 gives 0.5 plus
    /// half of the ease-out at 0.5, which is 0.875.
    /// </summary>
    public static float QuadraticEaseInOut(float t) => Join(t, QuadraticEaseIn, QuadraticEaseOut);

    public static float CubicEaseIn(float t) => t * t * t;
    public static float CubicEaseOut(float t) => ONE - CubicEaseIn(ONE - t);
    public static float CubicEaseInOut(float t) => Join(t, CubicEaseIn, CubicEaseOut);

    public static float QuarticEaseIn(float t) => t * t * t * t;
    public static float QuarticEaseOut(float t) => ONE - QuarticEaseIn(ONE - t);
    public static float QuarticEaseInOut(float t) => Join(t, QuarticEaseIn, QuarticEaseOut);

    public static float QuinticEaseIn(float t) => t * t * t * t * t;
    public static float QuinticEaseOut(float t) => ONE - QuinticEaseIn(ONE - t);
    public static float QuinticEaseInOut(float t) => Join(t, QuinticEaseIn, QuinticEaseOut);

    /// <summary>
    /// Without the special case, the curve would start at 2^-10, about 0.001, instead of 0.
    /// ExpoEaseOut has the same gap at 1.
    /// </summary>
    public static float ExpoEaseIn(float t) => t == 0f ? 0f : MathF.Pow(TWO, 10f * (t - ONE));
    public static float ExpoEaseOut(float t) => t == 1f ? 1f : ONE - MathF.Pow(TWO, -10f * t);
    public static float ExpoEaseInOut(float t) => Join(t, ExpoEaseIn, ExpoEaseOut);

    public static float CircularEaseIn(float t) => ONE - MathF.Sqrt(ONE - t * t);
    public static float CircularEaseOut(float t) => MathF.Sqrt(ONE - (t - ONE) * (t - ONE));
    public static float CircularEaseInOut(float t) => Join(t, CircularEaseIn, CircularEaseOut);

    /// <summary>
    /// The bracket is negative until t is about 0.63, so the curve first moves backwards, and it is
    /// exactly what brings the result to 1 at the end.
    /// </summary>
    public static float BackEaseIn(float t) => t * t * ((BACK_VALUE + ONE) * t - BACK_VALUE);
    public static float BackEaseOut(float t) => ONE - BackEaseIn(ONE - t);
    public static float BackEaseInOut(float t) => Join(t, BackEaseIn, BackEaseOut);

    public static float ElasticEaseIn(float t) =>
        t == 1f ? 1f : -MathF.Pow(TWO, 10f * (t - ONE)) * MathF.Sin((t - ONE - ELASTIC_S) * TWO_PI / ELASTIC_P);

    /// <summary>
    /// At 0 the sine is -1, which the added 1 cancels. At 1 the wave hasn't quite faded and would
    /// leave about 1.0005, hence the special case.
    /// </summary>
    public static float ElasticEaseOut(float t) =>
        t == 1f ? 1f : MathF.Pow(TWO, -10f * t) * MathF.Sin((t - ELASTIC_S) * TWO_PI / ELASTIC_P) + ONE;

    public static float ElasticEaseInOut(float t) => Join(t, ElasticEaseIn, ElasticEaseOut);

    public static float BounceEaseIn(float t) => ONE - BounceEaseOut(ONE - t);

    public static float BounceEaseOut(float t)
    {
        // Chooses the arc by time. Neighbouring arcs meet at 1, so the curve has no jumps. For
        // example, 0.5 lies in the second arc and gives 7.5625 * (0.5 - 6/11)² + 0.75, about
        // 0.766.
        var (bottom, height) = t < BOUNCE_LIMIT_0 ? (0f, 0f)
            : t < BOUNCE_LIMIT_1 ? (BOUNCE_SECONDARY_1, BOUNCE_TERTIARY_1)
            : t < BOUNCE_LIMIT_2 ? (BOUNCE_SECONDARY_2, BOUNCE_TERTIARY_2) : (BOUNCE_SECONDARY_3, BOUNCE_TERTIARY_3);
        return BOUNCE_PRIMARY * (t - bottom) * (t - bottom) + height;
    }

    public static float BounceEaseInOut(float t) => Join(t, BounceEaseIn, BounceEaseOut);

    /// <summary>Combines two easing functions, each for one half of the range.</summary>
    private static float Join(float t, Func<float, float> first, Func<float, float> second) =>
        t * TWO <= ONE ? first(t * TWO) * HALF : second(t * TWO - ONE) * HALF + HALF;
}
