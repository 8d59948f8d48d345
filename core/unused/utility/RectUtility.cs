/*
 * Converts each rectangle to a Vector4 through EngineConvert, calculates there and converts back
 * where needed, so position and size change together like one four-dimensional point.
 */
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Moves rectangles towards a target, treating them as four floats.</summary>
public static class RectUtility
{
    public static readonly Rect ZERO;

    public static float Distance(Rect a, Rect b) => (EngineConvert.ToVector4(a) - EngineConvert.ToVector4(b)).Length;
    /// <summary>
    /// The factor isn't clamped: t above 1 goes past b, and t below 0 goes back beyond a.
    /// </summary>
    public static Rect Lerp(Rect a, Rect b, float t) =>
        EngineConvert.ToRect(Vector4.LerpUnclamped(EngineConvert.ToVector4(a), EngineConvert.ToVector4(b), t));

    /// <summary>
    /// The caller must keep velocity between calls, as each step continues from it.
    /// </summary>
    public static Rect SmoothDamp(Rect current, Rect target, ref Vector4 velocity, float smoothTime, float maxSpeed, float deltaTime) =>
        EngineConvert.ToRect(Vector4Utility.SmoothDamp(EngineConvert.ToVector4(current), EngineConvert.ToVector4(target), ref velocity,
            smoothTime, maxSpeed, deltaTime));

    public static Rect SmoothDamp(Rect current, Rect target, ref Vector4 velocity, float smoothTime, float maxSpeed, Clock clock) =>
        SmoothDamp(current, target, ref velocity, smoothTime, maxSpeed, clock.GetDeltaTime());
}
