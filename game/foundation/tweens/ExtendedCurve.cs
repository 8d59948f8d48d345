using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// The game's easing curve. Unlike the base class, it interpolates all four components of a vector and allows rotations to overshoot.
/// </summary>
[Serializable]
public sealed class ExtendedCurve : QuenbyCore.Utility.ExtendedCurve
{
    public ExtendedCurve()
    {
    }

    public ExtendedCurve(Interpolation interpolation) : base(interpolation)
    {
    }

    public ExtendedCurve(Curve animationCurve) : base(animationCurve)
    {
    }

    public ExtendedCurve(Curve animationCurve, AnimationCurveSettings animationCurveSettings) : base(animationCurve, animationCurveSettings)
    {
    }

    public new Vector4 Get(Vector4 from, Vector4 to, float t, Interpolate.Range range = Interpolate.Range.Clamped) =>
        Lerp(from, to, Get(t, range));
    public new Quaternion Get(Quaternion from, Quaternion to, float t, Interpolate.Range range = Interpolate.Range.Clamped) =>
        Lerp(from, to, Get(t, range));

    // Without this overload, a colour would be converted to a vector and could leave the range 0 to 1.
    public new Color Get(Color from, Color to, float t, Interpolate.Range range = Interpolate.Range.Clamped) =>
        Lerp(from, to, Get(t, range));

    public static new Quaternion Lerp(Quaternion from, Quaternion to, float t) => Quaternion.LerpUnclamped(from, to, t);
}
