using Engine;
using static QuenbyCore.Utility.ExtendedCurve;

/// <summary>A pattern of rumble over its own time, 0 to 1. Phones play a single pulse for it instead.</summary>
public sealed partial class Vibration : DataAsset, IFieldCallbacks
{
    /// <summary>Whether phones play it at all.</summary>
    public bool useMobileVibration;

    /// <summary>0 left, 1 right.</summary>
    public ExtendedCurve side = Level();

    public ExtendedCurve amplitudeHigh = FadeOut();
    public ExtendedCurve frequencyHigh = Level();
    public ExtendedCurve amplitudeLow = FadeOut();
    public ExtendedCurve frequencyLow = Level();

    [Serialized] private float maxAmplitudeTime;

    [field: Serialized] public HapticPulse MobileVibrationType { get; set; }

    /// <summary>When it is strongest.</summary>
    public float MaxAmplitudeTime => maxAmplitudeTime;

    public static Vibration CreateVibration() => Create<Vibration>();

    public VibrationValue GetValue(float t) =>
        new(amplitudeLow.Get(t), frequencyLow.Get(t), amplitudeHigh.Get(t), frequencyHigh.Get(t), side.Get(t));

    /// <summary>Keeps what was drawn too high or low within bounds, and notes the strongest moment.</summary>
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
