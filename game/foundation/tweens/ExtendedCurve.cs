using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>The game's easing value: as the core's, but four-component vectors keep all four and rotations may overshoot.</summary>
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

    // Without this one a colour would be taken for a vector, and leave 0 to 1.
    public new Color Get(Color from, Color to, float t, Interpolate.Range range = Interpolate.Range.Clamped) =>
        Lerp(from, to, Get(t, range));

    public static new Quaternion Lerp(Quaternion from, Quaternion to, float t) => Quaternion.LerpUnclamped(from, to, t);
}
