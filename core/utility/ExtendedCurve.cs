using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>An easing by name, or a curve of keys that can be stretched to span 0 to 1 in time and value.</summary>
[Serializable]
public class ExtendedCurve
{
    [Serialized] internal Interpolation interpolation;
    [Serialized] internal bool useAnimationCurve;
    [Serialized] internal Curve? animationCurve;
    [Serialized] internal AnimationCurveSettings animationCurveSettings = (AnimationCurveSettings)(-1);

    private CurveKey[]? keyFrames;
    private float? largestKeyFrame;

    /// <summary>What is stretched.</summary>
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

    /// <summary>The curve's keys as they were when first asked for; a rise from 0 to 1 when it has none.</summary>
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

    /// <summary>The value that stretching takes to 1: the last one, or the peak of a curve that returns to where it began.</summary>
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
        // A curve that is level, or begins and ends at its peak, has no rise to stretch: it keeps its shape below 1.
        var rise = LargestKeyFrame - first.value;
        return rise == 0f ? 1f + value - first.value : (value - first.value) / rise;
    }

    public float Get(float from, float to, float t, Interpolate.Range range = Interpolate.Range.Clamped) => Lerp(from, to, Get(t, range));
    public int Get(int from, int to, float t, Interpolate.Range range = Interpolate.Range.Clamped) => Lerp(from, to, Get(t, range));
    public Vector2 Get(Vector2 from, Vector2 to, float t, Interpolate.Range range = Interpolate.Range.Clamped) =>
        Lerp(from, to, Get(t, range));
    public Vector3 Get(Vector3 from, Vector3 to, float t, Interpolate.Range range = Interpolate.Range.Clamped) =>
        Lerp(from, to, Get(t, range));

    /// <summary>Blends the first three components.</summary>
    public Vector3 Get(Vector4 from, Vector4 to, float t, Interpolate.Range range = Interpolate.Range.Clamped) =>
        Lerp((Vector3)from, (Vector3)to, Get(t, range));

    public Color Get(Color from, Color to, float t, Interpolate.Range range = Interpolate.Range.Clamped) => Lerp(from, to, Get(t, range));
    public Quaternion Get(Quaternion from, Quaternion to, float t, Interpolate.Range range = Interpolate.Range.Clamped) =>
        Lerp(from, to, Get(t, range));

    // Colours, rotations and whole numbers stay between both ends; the others follow a curve that overshoots.
    public static float Lerp(float from, float to, float t) => to * t + (1f - t) * from;
    public static int Lerp(int from, int to, float t) => (int)MathF.Round(from + (to - from) * Math.Clamp(t, 0f, 1f));
    public static Vector2 Lerp(Vector2 from, Vector2 to, float t) => Vector2.LerpUnclamped(from, to, t);
    public static Vector3 Lerp(Vector3 from, Vector3 to, float t) => Vector3.LerpUnclamped(from, to, t);
    public static Vector4 Lerp(Vector4 from, Vector4 to, float t) => Vector4.LerpUnclamped(from, to, t);
    public static Color Lerp(Color from, Color to, float t) => Color.Lerp(from, to, t);
    public static Quaternion Lerp(Quaternion from, Quaternion to, float t) => Quaternion.Lerp(from, to, t);
}
