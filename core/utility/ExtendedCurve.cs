using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>An easing function, or a keyframe curve that can be stretched to the range 0 to 1 in time and value.</summary>
[Serializable]
public class ExtendedCurve
{
    [Serialized] internal Interpolation interpolation;
    [Serialized] internal bool useAnimationCurve;
    [Serialized] internal Curve? animationCurve;
    [Serialized] internal AnimationCurveSettings animationCurveSettings = (AnimationCurveSettings)(-1);

    private CurveKey[]? keyFrames;
    private float? largestKeyFrame;

    /// <summary>Selects the axes of the curve that are stretched to the range from 0 to 1.</summary>
    [Flags]
    public enum AnimationCurveSettings
    {
        StretchValue = 1,
        StretchTime = 2,
    }

    public ExtendedCurve()
    {
    }

    public ExtendedCurve(Interpolation interpolation) => this.interpolation = interpolation;

    public ExtendedCurve(Curve curve) : this(curve, (AnimationCurveSettings)(-1))
    {
    }

    public ExtendedCurve(Curve curve, AnimationCurveSettings settings)
    {
        animationCurve = curve;
        useAnimationCurve = true;
        animationCurveSettings = settings;
    }

    /// <summary>The keys of the curve, copied at the first access. If the curve has no keys, those of a line from 0 to 1.</summary>
    public CurveKey[] KeyFrames
    {
        get => keyFrames ??= animationCurve is { KeyCount: > 0 }
            ? animationCurve.Keys.ToArray() : [new CurveKey(0f, 0f), new CurveKey(1f, 1f)];
        set
        {
            keyFrames = value;
            (animationCurve ??= new Curve()).SetKeys(value);
        }
    }

    /// <summary>
    /// The value of the curve that becomes 1 when the curve is stretched: that of the last key or, if the curve ends at its initial value,
    /// the maximum.
    /// </summary>
    public float LargestKeyFrame
    {
        get
        {
            if (largestKeyFrame is { } known) return known;
            var largest = KeyFrames[^1].value;
            if (largest == KeyFrames[0].value)
                foreach (var key in KeyFrames) largest = MathF.Max(largest, key.value);
            largestKeyFrame = largest;
            return largest;
        }
    }

    public float Get(float t, Interpolate.Range range = Interpolate.Range.Clamped) =>
        useAnimationCurve ? GetAnimationCurve(t, range) : Interpolate.Get(t, interpolation, range);

    public float GetAnimationCurve(float t, Interpolate.Range range = Interpolate.Range.Clamped)
    {
        var first = KeyFrames[0];
        if (range == Interpolate.Range.Clamped) t = Math.Clamp(t, 0f, 1f);
        if ((animationCurveSettings & AnimationCurveSettings.StretchTime) != 0) t = (1f - t) * first.time + t * KeyFrames[^1].time;
        var value = animationCurve?.Evaluate(t) ?? 0f;
        if ((animationCurveSettings & AnimationCurveSettings.StretchValue) == 0) return value;
        // Stretches the values, so that the curve starts at 0 and has a maximum of 1. If the first value already is the maximum, the curve
        // can't be stretched and is only shifted to a maximum of 1.
        var rise = LargestKeyFrame - first.value;
        return rise == 0f ? 1f + value - first.value : (value - first.value) / rise;
    }

    public float Get(float from, float to, float t, Interpolate.Range range = Interpolate.Range.Clamped) => Lerp(from, to, Get(t, range));
    public int Get(int from, int to, float t, Interpolate.Range range = Interpolate.Range.Clamped) => Lerp(from, to, Get(t, range));
    public Vector2 Get(Vector2 from, Vector2 to, float t, Interpolate.Range range = Interpolate.Range.Clamped) =>
        Lerp(from, to, Get(t, range));
    public Vector3 Get(Vector3 from, Vector3 to, float t, Interpolate.Range range = Interpolate.Range.Clamped) =>
        Lerp(from, to, Get(t, range));

    /// <summary>Interpolates the first three components.</summary>
    public Vector3 Get(Vector4 from, Vector4 to, float t, Interpolate.Range range = Interpolate.Range.Clamped) =>
        Lerp((Vector3)from, (Vector3)to, Get(t, range));

    public Color Get(Color from, Color to, float t, Interpolate.Range range = Interpolate.Range.Clamped) => Lerp(from, to, Get(t, range));
    public Quaternion Get(Quaternion from, Quaternion to, float t, Interpolate.Range range = Interpolate.Range.Clamped) =>
        Lerp(from, to, Get(t, range));

    // The results of the following methods can exceed the two end values for floats and vectors, but not for colours, rotations and
    // integers.
    public static float Lerp(float from, float to, float t) => to * t + (1f - t) * from;
    public static int Lerp(int from, int to, float t) => (int)MathF.Round(from + (to - from) * Math.Clamp(t, 0f, 1f));
    public static Vector2 Lerp(Vector2 from, Vector2 to, float t) => Vector2.LerpUnclamped(from, to, t);
    public static Vector3 Lerp(Vector3 from, Vector3 to, float t) => Vector3.LerpUnclamped(from, to, t);
    public static Vector4 Lerp(Vector4 from, Vector4 to, float t) => Vector4.LerpUnclamped(from, to, t);
    public static Color Lerp(Color from, Color to, float t) => Color.Lerp(from, to, t);
    public static Quaternion Lerp(Quaternion from, Quaternion to, float t) => Quaternion.Lerp(from, to, t);
}
