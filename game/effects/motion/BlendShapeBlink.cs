using System;
using System.Collections;
using Engine;

/// <summary>Makes eyes blink by means of blend shapes.</summary>
public sealed class BlendShapeBlink : Component
{
    public float timeBetweenBlinks = 2f;

    /// <summary>Random variation of the pauses in seconds: up to half of this value in each direction.</summary>
    public float randomTime;

    /// <summary>Speed of a blink. A blink takes 1 second divided by this value.</summary>
    public float blinkSpeed = 1f;

    /// <summary>Indices of the blend shapes that close the eyes. If empty, the first one is used.</summary>
    public int[] blendshapes = [0];
    public Curve blinkCurve = new();

    private SkinnedRenderer? shown;

    /// <summary>Starts to blink again, because hiding the object has ended the coroutine.</summary>
    protected override void OnEnabled()
    {
        if (shown is not null) StartRoutine(Blink());
    }

    protected override void OnStart()
    {
        shown = Get<SkinnedRenderer>();
        if (shown is null) this.Error("BlendShapeBlink needs a SkinnedRenderer on the same object.");
        else StartRoutine(Blink());
    }

    /// <summary>Opens the eyes. Otherwise, they would stay closed if the object is hidden while it blinks.</summary>
    protected override void OnDisabled()
    {
        StopAllRoutines();
        if (shown.Exists()) Set(blinkCurve.Evaluate(0f));
    }

    public IEnumerator Blink()
    {
        while (true)
        {
            var seconds = Math.Max(0f, timeBetweenBlinks + (SharedRandom.Value - 0.5f) * randomTime);
            for (var t = 0f; t < 1f; t += Time.Delta * blinkSpeed)
            {
                Set(blinkCurve.Evaluate(t));
                yield return null;
            }

            Set(blinkCurve.Evaluate(0f));
            yield return Wait.Seconds(seconds);
        }
    }

    private void Set(float closed)
    {
        if (blendshapes.Length == 0) shown!.SetBlendShapeWeight(0, closed * 100f);
        foreach (var shape in blendshapes) shown!.SetBlendShapeWeight(shape, closed * 100f);
    }
}
