using System;
using System.Collections;
using System.Collections.Generic;
using Engine;

/// <summary>
/// Makes a light or an eye blink: now and then, its renderers are hidden for a moment. Renderers that are hidden at the start are shown for
/// that moment instead.
/// </summary>
public sealed class MeshRendererBlink : Component
{
    public float timeBetweenBlinks = 2f;

    /// <summary>Random variation of the pauses in seconds: up to half of this value in each direction.</summary>
    public float randomTime;

    /// <summary>Speed of a blink. A blink takes 1 second divided by this value.</summary>
    public float blinkTime = 1f;
    public bool searchChildren;

    private readonly List<MeshRenderer> renderers = [];
    private bool isBlinking;

    /// <summary>Starts to blink again, because hiding the object has ended the coroutine.</summary>
    protected override void OnEnabled()
    {
        if (renderers.Count > 0) StartRoutine(Blink());
    }

    protected override void OnStart()
    {
        if (searchChildren) GetAllInChildren(renderers, includeInactive: true);
        else if (Get<MeshRenderer>() is { } own) renderers.Add(own);
        StartRoutine(Blink());
    }

    /// <summary>Ends the current blink. Otherwise, the eyes would stay dark if the object is hidden while it blinks.</summary>
    protected override void OnDisabled()
    {
        StopAllRoutines();
        if (isBlinking) Flip();
    }

    public IEnumerator Blink()
    {
        while (true)
        {
            var seconds = Math.Max(0f, timeBetweenBlinks + (SharedRandom.Value - 0.5f) * randomTime);
            Flip();
            for (var t = 0f; t < 1f; t += Time.Delta * blinkTime) yield return null;
            Flip();
            yield return Wait.Seconds(seconds);
        }
    }

    private void Flip()
    {
        isBlinking = !isBlinking;
        foreach (var renderer in renderers)
            if (renderer.Exists()) renderer.Enabled = !renderer.Enabled;
    }
}
