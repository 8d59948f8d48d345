/*
 * Computes eased progress with stateless formulas, from which Get in the other part of this class
 * selects one. An ease-out curve is its ease-in turned by half a turn about the point (0.5, 0.5).
 * An in-out curve plays the ease-in at double speed and half height, then the ease-out in the same
 * way, raised by 0.5. Only Logistic limits its input; the other curves also compute a value for
 * progress outside 0 to 1. Back and Elastic curves leave the range 0 to 1 on their way.
 */
using System;

namespace QuenbyCore.Utility;

/// <summary>The easing functions. Each maps 0 to about 0 and 1 to about 1; an in-out curve joins its two halves at 0.5.</summary>
public static partial class Interpolate
{
    public const float E = 2.7182817f;
    public const float HALF = 0.5f;
    public const float ONE = 1f;
    public const float TWO = 2f;
    public const float HALF_PI = 1.5707964f;
    public const float TWO_PI = 6.2831855f;
    public const float LOGISTIC_RANGE = 6f;
    public const float BACK_VALUE = 1.70158f;
    public const float ELASTIC_P = 0.3f;
    /// <summary>
    /// Must stay a quarter of ELASTIC_P. The sine in ElasticEaseOut is then -1 at t = 0, so that
    /// the curve starts at -1 + 1 = 0.
    /// </summary>
    public const float ELASTIC_S = 0.075f;
    public const float BOUNCE_PRIMARY = 7.5625f;
    public const float BOUNCE_LIMIT_0 = 0.36363637f;
    public const float BOUNCE_LIMIT_1 = 0.72727275f;
    public const float BOUNCE_LIMIT_2 = 0.90909094f;
    public const float BOUNCE_SECONDARY_1 = 0.54545456f;
    public const float BOUNCE_SECONDARY_2 = 0.8181818f;
    public const float BOUNCE_SECONDARY_3 = 0.95454544f;
    public const float BOUNCE_TERTIARY_1 = 0.75f;
    public const float BOUNCE_TERTIARY_2 = 0.9375f;
    public const float BOUNCE_TERTIARY_3 = 0.984375f;

    public static float Linear(float t) => t;
    /// <summary>
    /// Takes any number instead of a progress: 0 gives 0.5, and large negative or positive values
    /// approach 0 or 1.
    /// </summary>
    public static float NoRangeLogistic(float t) => ONE / (MathF.Pow(E, -t) + ONE);
    /// <summary>
    /// Stretches 0 to 1 onto -6 to 6. The formula alone would give about 0.0025 at t = 0 and 0.9975
    /// at t = 1, so the ends are set explicitly.
    /// </summary>
    public static float Logistic(float t) => t <= 0f ? 0f : t >= 1f ? 1f : NoRangeLogistic(t * TWO * LOGISTIC_RANGE - LOGISTIC_RANGE);

    public static float SineEaseIn(float t) => ONE - MathF.Cos(t * HALF_PI);
    public static float SineEaseOut(float t) => MathF.Sin(t * HALF_PI);
    public static float SineEaseInOut(float t) => t * TWO <= ONE ? SineEaseIn(t * TWO) * HALF : SineEaseOut(t * TWO - ONE) * HALF + HALF;

    public static float QuadraticEaseIn(float t) => t * t;
    public static float QuadraticEaseOut(float t) => ONE - QuadraticEaseIn(ONE - t);
    /// <summary>
    /// For example, 0.25 gives QuadraticEaseIn(0.5) / 2 = 0.125, and 0.75 gives
    /// QuadraticEaseOut(0.5) / 2 + 0.5 = 0.875.
    /// </summary>
    public static float QuadraticEaseInOut(float t) =>
        t * TWO <= ONE ? QuadraticEaseIn(t * TWO) * HALF : QuadraticEaseOut(t * TWO - ONE) * HALF + HALF;

    public static float CubicEaseIn(float t) => t * t * t;
    public static float CubicEaseOut(float t) => ONE - CubicEaseIn(ONE - t);
    public static float CubicEaseInOut(float t) => t * TWO <= ONE ? CubicEaseIn(t * TWO) * HALF : CubicEaseOut(t * TWO - ONE) * HALF + HALF;

    public static float QuarticEaseIn(float t) => t * t * t * t;
    public static float QuarticEaseOut(float t) => ONE - QuarticEaseIn(ONE - t);
    public static float QuarticEaseInOut(float t) =>
        t * TWO <= ONE ? QuarticEaseIn(t * TWO) * HALF : QuarticEaseOut(t * TWO - ONE) * HALF + HALF;

    public static float QuinticEaseIn(float t) => t * t * t * t * t;
    public static float QuinticEaseOut(float t) => ONE - QuinticEaseIn(ONE - t);
    public static float QuinticEaseInOut(float t) =>
        t * TWO <= ONE ? QuinticEaseIn(t * TWO) * HALF : QuinticEaseOut(t * TWO - ONE) * HALF + HALF;

    /// <summary>
    /// The power never reaches 0: at t = 0 it would still be 2^-10, about 0.001. ExpoEaseOut has
    /// the same gap at t = 1.
    /// </summary>
    public static float ExpoEaseIn(float t) => t == 0f ? 0f : MathF.Pow(TWO, 10f * (t - ONE));
    public static float ExpoEaseOut(float t) => t == 1f ? 1f : ONE - MathF.Pow(TWO, -10f * t);
    public static float ExpoEaseInOut(float t) => t * TWO <= ONE ? ExpoEaseIn(t * TWO) * HALF : ExpoEaseOut(t * TWO - ONE) * HALF + HALF;

    /// <summary>
    /// Needs t between -1 and 1, because the root of a negative number is NaN. CircularEaseOut
    /// needs 0 to 2.
    /// </summary>
    public static float CircularEaseIn(float t) => ONE - MathF.Sqrt(ONE - t * t);
    public static float CircularEaseOut(float t) => MathF.Sqrt(ONE - (t - ONE) * (t - ONE));
    public static float CircularEaseInOut(float t) =>
        t * TWO <= ONE ? CircularEaseIn(t * TWO) * HALF : CircularEaseOut(t * TWO - ONE) * HALF + HALF;

    /// <summary>
    /// Negative until t is about 0.63, so the motion first backs away from its target: t = 0.5
    /// gives about -0.088. A larger BACK_VALUE makes this dip deeper.
    /// </summary>
    public static float BackEaseIn(float t) => t * t * ((BACK_VALUE + ONE) * t - BACK_VALUE);

    public static float BackEaseOut(float t)
    {
        var v = t - ONE;
        return v * v * ((BACK_VALUE + ONE) * v + BACK_VALUE) + ONE;
    }

    public static float BackEaseInOut(float t) => t * TWO <= ONE ? BackEaseIn(t * TWO) * HALF : BackEaseOut(t * TWO - ONE) * HALF + HALF;

    /// <summary>
    /// A sine wave with a period of ELASTIC_P whose height doubles with every 0.1 of progress. It
    /// swings below 0, for example to about -0.35 at t = 0.85.
    /// </summary>
    public static float ElasticEaseIn(float t) =>
        t == 1f ? 1f : MathF.Pow(TWO, 10f * (t - ONE)) * MathF.Sin((t - ONE - ELASTIC_S) * -TWO_PI / ELASTIC_P);

    public static float ElasticEaseOut(float t) =>
        t == 1f ? 1f : MathF.Pow(TWO, -10f * t) * MathF.Sin((t - ELASTIC_S) * TWO_PI / ELASTIC_P) + ONE;

    // The midpoint needs its own case, because the formulas for the two halves of the curve give slightly different values there.
    public static float ElasticEaseInOut(float t) => t * TWO == ONE ? HALF
        : t * TWO > ONE ? ElasticEaseOut(t * TWO - ONE) * HALF + HALF
        : MathF.Pow(TWO, 10f * (t * TWO - ONE)) * MathF.Sin((t * TWO - ONE - ELASTIC_S) * TWO_PI / ELASTIC_P) * -HALF;

    public static float BounceEaseIn(float t) => ONE - BounceEaseOut(ONE - t);

    /// <summary>
    /// Four parabolas of equal steepness. Each later one has its lowest point, the last argument,
    /// in the middle of its section, and neighbours meet at 1: at t = 4/11 the first gives 7.5625 *
    /// 16/121 = 1 and the second 0.25 + 0.75 = 1. The limits, centres and lowest points therefore
    /// have to be changed together.
    /// </summary>
    public static float BounceEaseOut(float t)
    {
        if (t < BOUNCE_LIMIT_0) return BOUNCE_PRIMARY * t * t;
        if (t < BOUNCE_LIMIT_1) return Bounce(t - BOUNCE_SECONDARY_1, BOUNCE_TERTIARY_1);
        if (t < BOUNCE_LIMIT_2) return Bounce(t - BOUNCE_SECONDARY_2, BOUNCE_TERTIARY_2);
        return Bounce(t - BOUNCE_SECONDARY_3, BOUNCE_TERTIARY_3);

        static float Bounce(float v, float top) => BOUNCE_PRIMARY * v * v + top;
    }

    public static float BounceEaseInOut(float t) =>
        t * TWO <= ONE ? BounceEaseIn(t * TWO) * HALF : BounceEaseOut(t * TWO - ONE) * HALF + HALF;
}
