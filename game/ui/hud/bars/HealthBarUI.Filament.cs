/*
 * Drives the filament, the low health loop and the colour of the liquid, once per frame. Outside
 * combat the filament blinks once per call of ResetFilament; in combat with low health it repeats
 * by itself and the loop fades in.
 */
using System;
using Engine;

/// <summary>The filament that glows when few hearts are left, and the colour of the liquid.</summary>
public sealed partial class HealthBarUI
{
    public float fluidColorChangeDuration = 2f;
    public Curve blinkingCurve = new();
    public Curve blinkingCurveInCombat = new();
    public int lowHealthThreshold = 2;

    private Color shownColor;
    private bool lowHealth;
    private bool inCombat;
    private float filamentT;
    private float lowHealthT;
    private float liquidVal = 1f;

    /// <summary>Lets the filament blink once. Called on the beat of the music; has no effect in combat.</summary>
    public void ResetFilament()
    {
        if (!lowHealth || inCombat) return;
        filamentT = 0f;
        healthSetup.filamentSounds.OrNull()?.Play();
    }

    private void UpdateFilament()
    {
        inCombat = CombatManager.InCombat;
        var hums = inCombat && lowHealth;
        // Serves as the volume of the loop, which takes one second to fade in or out fully. Half a
        // second of combat gives 0.5.
        lowHealthT = Math.Clamp(lowHealthT + (hums ? Time.Delta : -Time.Delta), 0f, 1f);
        if (healthSetup.lowHealthLoop.OrNull() is { } loop && loop.CachedAudioSource.Volume != lowHealthT)
        {
            loop.CachedAudioSource.Volume = lowHealthT;
            if (lowHealthT == 0f) loop.Stop();
            else if (!loop.IsPlaying) loop.Play();
        }

        var curve = inCombat ? blinkingCurveInCombat : blinkingCurve;
        // The time of the last key is the length of a blink. A curve without keys gives 0.
        var end = curve.Keys.Length > 0 ? curve.Keys[^1].time : 0f;
        filamentT += Time.Delta;
        // With a length of 1.2, a time of 1.21 restarts at 0 in combat with low health; otherwise
        // it stays at 1.2 until ResetFilament.
        filamentT = hums && filamentT > end ? 0f : Math.Clamp(filamentT, 0f, end);
        healthSetup.filamentThreadGlow.SetT(curve.Evaluate(filamentT));
    }

    private void UpdateColor()
    {
        // Follows the real value gradually, so that the colour doesn't jump when hearts change.
        liquidVal = Fading.Step(liquidVal, NormalizedValue, fluidColorChangeDuration, Time.Delta);
        var color = Color.Lerp(fluidColor.Evaluate(liquidVal), fluidGlowColor.Evaluate(liquidVal),
            Math.Clamp(setup.fluidGlowInterpolator.T, 0f, 1f));
        if (color == shownColor) return;
        shownColor = color;
        healthSetup.liquidSurface.Color = healthSetup.liquid.Color = color;
    }

    private void HandleFilamentState(TInterpolator filament, TInterpolatorState state)
    {
        if (state != TInterpolatorState.ForwardReached) return;
        // The flash goes back after each peak. The thread does so only while health isn't low.
        if (!ReferenceEquals(filament, healthSetup.filamentThreadGlow) || !lowHealth) filament.SetTarget(0f);
    }
}
