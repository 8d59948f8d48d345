using Engine;
using static QuenbyCore.Utility.ExtendedCurve;

/// <summary>A vibration pattern over a time from 0 to 1. Phones play a single pulse instead.</summary>
public sealed partial class Vibration : DataAsset, IFieldCallbacks
{
    /// <summary>Whether phones play a pulse for this pattern.</summary>
    public bool useMobileVibration;

    /// <summary>Position of the vibration over time: 0 is left, 1 is right.</summary>
    public ExtendedCurve side = Level();

    public ExtendedCurve amplitudeHigh = FadeOut();
    public ExtendedCurve frequencyHigh = Level();
    public ExtendedCurve amplitudeLow = FadeOut();
    public ExtendedCurve frequencyLow = Level();

    [Serialized] private float maxAmplitudeTime;

    [field: Serialized] public HapticPulse MobileVibrationType { get; set; }

    /// <summary>The time from 0 to 1 at which the pattern is strongest.</summary>
    public float MaxAmplitudeTime => maxAmplitudeTime;

    public static Vibration CreateVibration() => Create<Vibration>();

    public VibrationValue GetValue(float t) =>
        new(amplitudeLow.Get(t), frequencyLow.Get(t), amplitudeHigh.Get(t), frequencyHigh.Get(t), side.Get(t));

    /// <summary>Limits the strengths to the range from 0 to 1, and stores the time of the strongest moment.</summary>
    public void BeforeWriting()
    {
        Clamp(amplitudeHigh);
        Clamp(amplitudeLow);
        var strongest = float.MinValue;
        maxAmplitudeTime = 0f;
        foreach (var key in amplitudeHigh.KeyFrames)
        {
            if (key.value <= strongest) continue;
            strongest = key.value;
            maxAmplitudeTime = key.time;
        }
    }

    public void AfterReading()
    {
    }

    private static ExtendedCurve FadeOut() => new(Curve.EaseInOut(0f, 1f, 1f, 0f), AnimationCurveSettings.StretchTime);
    private static ExtendedCurve Level() => new(Curve.EaseInOut(0f, 0.5f, 1f, 0.5f), AnimationCurveSettings.StretchTime);

    private static void Clamp(ExtendedCurve curve)
    {
        var keys = curve.KeyFrames;
        for (var i = 0; i < keys.Length; i++) keys[i].value = System.Math.Clamp(keys[i].value, 0f, 1f);
        curve.KeyFrames = keys;
    }
}
