using System.Collections;
using System.Linq;
using Engine;
using QuenbyCore.Utility;

/// <summary>Plays particles forwards and backwards along a curve, and moves their shadow accordingly.</summary>
public sealed class RewindParticleEffect : Component, IPoolable
{
    /// <summary>The time up to which the particles are simulated, as a curve over the elapsed time. Both are in seconds.</summary>
    public Curve particleTimeCurve = new();

    public ParticleSystem? particleSystem;
    public Transform? blobShadow;

    /// <summary>Distance by which the shadow moves down during the effect.</summary>
    public float shadowMoveAmount = 1f;
    [ReadOnly] public bool isAnimating;

    public void Allocate()
    {
        if (particleSystem.Exists()) StartRoutine(Run(particleSystem));
    }

    public void Free()
    {
    }

    private IEnumerator Run(ParticleSystem system)
    {
        isAnimating = true;
        // The fixed seed creates the same particles each time. Otherwise, they would jump from frame to frame.
        (system.RandomSeed, system.StartColor) = (1, new Color(Transform.Position.y * 0.01f, 0f, 0f));
        var keys = particleTimeCurve.Keys.ToArray();
        float length = keys.Length > 0 ? keys[^1].time : 0f, highest = keys.Select(static key => key.value).DefaultIfEmpty(0f).Max();
        var shadow = blobShadow.OrNull()?.Position ?? default;
        for (var t = 0f; t < length; t += Time.Delta)
        {
            var time = particleTimeCurve.Evaluate(t);
            system.Simulate(time);
            if (blobShadow.Exists())
                blobShadow.Position = shadow + Vector3.Down
                    * (shadowMoveAmount * (highest > 0f ? MathUtility.Clamp01(time / highest) : 1f));
            yield return null;
        }

        isAnimating = false;
    }
}
