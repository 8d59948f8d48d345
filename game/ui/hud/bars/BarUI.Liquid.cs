using System;
using Engine;

/// <summary>Animates the liquid in the gauge: its height, its glow and its sounds.</summary>
public abstract partial class BarUI
{
    /// <summary>Added to the distance between the base of the liquid and the top of the gauge.</summary>
    public float offsetGauge;

    public ExtendedCurve liquidCurveGaining = new();
    public float liquidDurationGaining = 1f;
    public ExtendedCurve liquidCurveLosing = new();
    public float liquidDurationLosing = 1f;

    /// <summary>The colour of the liquid, depending on how full the gauge is.</summary>
    public Gradient fluidColor = new();
    public Gradient fluidGlowColor = new();

    /// <summary>Whether the liquid always ends at the edge of a section instead of within a section.</summary>
    public bool snapGaugeToSections;
    public float gaugeSnapOffset;

    /// <summary>Plays a different clip for each step of the value.</summary>
    public ControlledAudioSource? valueChangeAudio;
    public bool playAudioOnIncrease;
    public bool playAudioOnDecrease;

    private Vector2 gaugeAnchorPosition;
    private float? fluidGlowHoldTime;
    private float fluidGlowTime;
    private float gaugeT = float.PositiveInfinity;
    private float lastGaugeHeight;
    private LiquidDirection liquidDirection;

    public enum LiquidDirection
    {
        Gaining = 0,
        Losing = 1,
    }

    public ExtendedCurve Curve => liquidDirection == LiquidDirection.Gaining ? liquidCurveGaining : liquidCurveLosing;
    private float LiquidDuration => liquidDirection == LiquidDirection.Gaining ? liquidDurationGaining : liquidDurationLosing;

    public float ValueToHeight(float value, bool fromGaugeAnchor) => internalMaxValue > 0
        ? value / internalMaxValue * (cachedRectTransform.SizeDelta.y + (fromGaugeAnchor ? offsetGauge - gaugeAnchorPosition.y : 0f))
        : 0f;

    /// <summary>Returns the height that the liquid is moving towards.</summary>
    public float GetGaugeHeight()
    {
        if (!snapGaugeToSections || !initialized) return internalValue == 0f ? 0f : ValueToHeight(internalValue, fromGaugeAnchor: true);
        if (GetSection((int)MathF.Floor(NormalizedValue * (sections - 1))) is not { } section) return 0f;
        var edge = section.AnchoredPosition.y + section.Rect.height - gaugeAnchorPosition.y;
        return NormalizedValue == 1f ? edge : edge + gaugeSnapOffset;
    }

    public void SetFluidGlow(float holdTime)
    {
        fluidGlowHoldTime = holdTime;
        setup.fluidGlowInterpolator.SetTarget(1f);
    }

    public int GetAudioIndexForValue(int value) =>
        valueChangeAudio is { } sound && sound.prioritizedClips.Length > 1 && internalMaxValue > 0
        ? (int)MathF.Round((float)Math.Clamp(value, 0, internalMaxValue) / internalMaxValue * (sound.prioritizedClips.Length - 1))
        : 0;

    public void StartGaugeAnimation() => (lastGaugeHeight, gaugeT) = (setup.gauge.PreferredHeight, 0f);

    protected virtual void UpdateGauge()
    {
        if (fluidGlowHoldTime is { } hold && Time.Now - fluidGlowTime > hold + setup.fluidGlowInterpolator.durationIn)
        {
            fluidGlowHoldTime = null;
            setup.fluidGlowInterpolator.SetTarget(0f);
        }

        if (gaugeT > 1f) return;
        gaugeT = LiquidDuration > 0f ? gaugeT + Time.Delta / LiquidDuration : float.PositiveInfinity;
        // Calculated in every frame, because the gauge may grow during the animation.
        setup.gauge.PreferredHeight = lastGaugeHeight +
            (GetGaugeHeight() - lastGaugeHeight) * Math.Clamp(Curve.Get(MathF.Min(gaugeT, 1f)), 0f, 1f);
    }

    private void PlayChange(int value)
    {
        if (muteAudioEffects || !valueChangeAudio.Exists()) return;
        if (liquidDirection == LiquidDirection.Gaining ? playAudioOnIncrease : playAudioOnDecrease)
            valueChangeAudio.Play(GetAudioIndexForValue(value));
    }

    private void HandleGlowState(TInterpolator glow, TInterpolatorState state) => fluidGlowTime = Time.Now;
}
