/*
 * Computes one flickering brightness per frame and moves all canvas groups towards it. t runs from
 * 0 to 1 over a glow of random length, while tFlicker repeats faster or slower on its own
 * duration.
 */
using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Lets images flicker like old lamps.</summary>
public sealed class GlowRandom : Component
{
    public CanvasGroup[] canvasGroups = [];
    public Curve flickerCurve = new();
    public float flickerDuration = 1f;
    public Curve glowCurve = new();
    public float glowDuration = 1f;

    /// <summary>Maximum random seconds added to the duration of a glow.</summary>
    public float randomAmount = 4f;

    public bool isRunning = true;

    private float randomness;
    private float t;
    private float tFlicker;

    protected override void OnFrame()
    {
        if (!isRunning) return;
        // With a glowDuration of 1 and a randomness of 3, a glow lasts 4 seconds. Epsilon prevents
        // a division by zero.
        t += Time.Delta / MathF.Max(glowDuration + randomness, float.Epsilon);
        tFlicker = tFlicker > 1f ? 0f : tFlicker + Time.Delta / MathF.Max(flickerDuration, float.Epsilon);
        if (t > 1f) (t, randomness) = (0f, SharedRandom.Range(0.1f, randomAmount));
        var goal = glowCurve.Evaluate(flickerCurve.Evaluate(tFlicker) * t);
        // t is also the share of the distance covered per frame: the groups keep their alpha at 0
        // and reach the goal at 1.
        foreach (var group in canvasGroups) group.Alpha += (goal - group.Alpha) * Math.Clamp(t, 0f, 1f);
    }
}
