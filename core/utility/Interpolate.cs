/*
 * Turns a progress into an eased value and blends numbers, vectors or rotations with it. Each
 * blending Get overload first calls the Get that takes only a progress, which limits the input if
 * asked to and dispatches to a curve, and then mixes from and to by the result. The Lerp methods
 * do the same mixing without a curve. Nothing is stored between calls, so the caller has to
 * advance the progress itself.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Applies easing functions to a progress from 0 to 1 and interpolates values with them.</summary>
public static partial class Interpolate
{
    /// <summary>Whether progress outside 0 to 1 is clamped before easing.</summary>
    public enum Range
    {
        Clamped = 0,
        /// <summary>
        /// Lets a curve continue beyond its ends, so QuadraticEaseIn gives 4 for a progress of 2.
        /// Logistic still stops at 0 and 1, and the circular curves can return NaN.
        /// </summary>
        Any = 1,
    }

    /// <summary>
    /// Returns the eased progress, not a blended value. The result can lie outside 0 to 1 even with
    /// a clamped input, because the Back and Elastic curves overshoot.
    /// </summary>
    public static float Get(float t, Interpolation interpolation, Range range = Range.Clamped)
    {
        // NaN fails both comparisons and is passed on unchanged.
        if (range == Range.Clamped) t = t < 0f ? 0f : t > 1f ? 1f : t;
        switch (interpolation)
        {
            case Interpolation.Linear: return Linear(t);
            case Interpolation.Logistic: return Logistic(t);
            case Interpolation.SineEaseIn: return SineEaseIn(t);
            case Interpolation.SineEaseOut: return SineEaseOut(t);
            case Interpolation.SineEaseInOut: return SineEaseInOut(t);
            case Interpolation.QuadraticEaseIn: return QuadraticEaseIn(t);
            case Interpolation.QuadraticEaseOut: return QuadraticEaseOut(t);
            case Interpolation.QuadraticEaseInOut: return QuadraticEaseInOut(t);
            case Interpolation.CubicEaseIn: return CubicEaseIn(t);
            case Interpolation.CubicEaseOut: return CubicEaseOut(t);
            case Interpolation.CubicEaseInOut: return CubicEaseInOut(t);
            case Interpolation.QuarticEaseIn: return QuarticEaseIn(t);
            case Interpolation.QuarticEaseOut: return QuarticEaseOut(t);
            case Interpolation.QuarticEaseInOut: return QuarticEaseInOut(t);
            case Interpolation.QuinticEaseIn: return QuinticEaseIn(t);
            case Interpolation.QuinticEaseOut: return QuinticEaseOut(t);
            case Interpolation.QuinticEaseInOut: return QuinticEaseInOut(t);
            case Interpolation.ExpoEaseIn: return ExpoEaseIn(t);
            case Interpolation.ExpoEaseOut: return ExpoEaseOut(t);
            case Interpolation.ExpoEaseInOut: return ExpoEaseInOut(t);
            case Interpolation.CircularEaseIn: return CircularEaseIn(t);
            case Interpolation.CircularEaseOut: return CircularEaseOut(t);
            case Interpolation.CircularEaseInOut: return CircularEaseInOut(t);
            case Interpolation.BackEaseIn: return BackEaseIn(t);
            case Interpolation.BackEaseOut: return BackEaseOut(t);
            case Interpolation.BackEaseInOut: return BackEaseInOut(t);
            case Interpolation.ElasticEaseIn: return ElasticEaseIn(t);
            case Interpolation.ElasticEaseOut: return ElasticEaseOut(t);
            case Interpolation.ElasticEaseInOut: return ElasticEaseInOut(t);
            case Interpolation.BounceEaseIn: return BounceEaseIn(t);
            case Interpolation.BounceEaseOut: return BounceEaseOut(t);
            case Interpolation.BounceEaseInOut: return BounceEaseInOut(t);
            // Reached by enum values without a case above. The warning is logged on every such
            // call, and the returned progress has already been clamped if the range asks for it.
            default:
                EngineLog.Warning($"Interpolation: {interpolation} is unhandled. Defaulting to linear.");
                return t;
        }
    }

    /// <summary>
    /// Interpolates between two numbers. Unlike in the vector overloads, the result is clamped to the range between them.
    /// </summary>
    public static float Get(float from, float to, float t, Interpolation interpolation, Range range = Range.Clamped) =>
        (to - from) * Math.Clamp(Get(t, interpolation, range), 0f, 1f) + from;

    /// <summary>
    /// Keeps the overshoot of a curve. BackEaseOut at 0.5 is about 1.088, so a move from x = 0 to x
    /// = 10 is at about 10.88 there, while the overload for numbers stops at 10.
    /// </summary>
    public static Vector2 Get(Vector2 from, Vector2 to, float t, Interpolation interpolation, Range range = Range.Clamped) =>
        Vector2.LerpUnclamped(from, to, Get(t, interpolation, range));

    public static Vector3 Get(Vector3 from, Vector3 to, float t, Interpolation interpolation, Range range = Range.Clamped) =>
        Vector3.LerpUnclamped(from, to, Get(t, interpolation, range));

    public static Quaternion Get(Quaternion from, Quaternion to, float t, Interpolation interpolation, Range range = Range.Clamped) =>
        Quaternion.Lerp(from, to, Get(t, interpolation, range));

    /// <summary>
    /// Limits the progress, unlike the vector overloads below: from 0 to 10 with t = 1.5 this gives
    /// 10, but a vector component reaches 15.
    /// </summary>
    public static float Lerp(float from, float to, float t) => (to - from) * Math.Clamp(t, 0f, 1f) + from;
    public static Vector2 Lerp(Vector2 from, Vector2 to, float t) => Vector2.LerpUnclamped(from, to, t);
    public static Vector3 Lerp(Vector3 from, Vector3 to, float t) => Vector3.LerpUnclamped(from, to, t);
    public static Quaternion Lerp(Quaternion from, Quaternion to, float t) => Quaternion.Lerp(from, to, t);
}
