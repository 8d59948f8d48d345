using System;
using System.Collections;
using Engine;

/// <summary>Lets eyes that are blend shapes blink.</summary>
public sealed class BlendShapeBlink : Component
{
    public float timeBetweenBlinks = 2f;

    /// <summary>The pauses differ by up to half of this in either direction.</summary>
    public float randomTime;

    /// <summary>Blinks a second, if one followed the other.</summary>
    public float blinkSpeed = 1f;

    /// <summary>Which shapes close the eyes; the first when none is named.</summary>
    public int[] blendshapes = [0];
    public Curve blinkCurve = new();

    private SkinnedRenderer? shown;

    protected override void OnStart()
    {
        shown = Get<SkinnedRenderer>();
        if (shown is null) this.Error("{0} has no eyes to blink with.", Name);
        else StartRoutine(Blink());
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
