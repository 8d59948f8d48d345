/*
 * Moves the alpha of a canvas group towards 0 or 1 in unscaled time. FadeIn and FadeOut just
 * record the target and the callback; OnFrame does the moving and calls the waiting callbacks at
 * the end.
 */
using System;
using System.Collections.Generic;
using Engine;

/// <summary>Fades a part of the interface in and out, also while the game is paused.</summary>
public sealed class CanvasGroupFader : Component
{
    public CanvasGroup canvasGroup = null!;
    public float fadeInDuration;
    public float fadeOutDuration;

    private readonly List<Action> callbacks = [];
    private float targetT;
    private bool isFading;

    public float FadeDuration => targetT > 0f ? fadeInDuration : fadeOutDuration;
    public float FadeSpeed => 1f / FadeDuration;

    public void FadeIn(Action? callback = null) => Fade(1f, callback);

    public void FadeOut(Action? callback = null) => Fade(0f, callback);

    protected override void OnCreated()
    {
        if (!canvasGroup.Exists()) this.Error("Missing Canvas Group");
    }

    protected override void OnFrame()
    {
        if (!isFading || !canvasGroup.Exists()) return;
        // A duration of 0 finishes in one frame. With 0.5 seconds, a frame of 0.02 seconds changes
        // alpha by 0.04.
        var step = FadeDuration > 0f ? Time.UnscaledDelta / FadeDuration : 1f;
        // Clamping lands exactly on the target, which the equality test below relies on.
        canvasGroup.Alpha = targetT > 0f ? MathF.Min(canvasGroup.Alpha + step, 1f) : MathF.Max(canvasGroup.Alpha - step, 0f);
        if (canvasGroup.Alpha != targetT) return;
        // Cleared before the callbacks, because one of them may start a new fade.
        isFading = false;
        CallAll();
    }

    private void Fade(float target, Action? callback)
    {
        if (IsDestroyed) return;
        // The fade changes its direction, so the callbacks of the interrupted fade are called now.
        if (isFading && targetT != target) CallAll();
        if (callback is not null) callbacks.Add(callback);
        targetT = target;
        isFading = true;
    }

    private void CallAll()
    {
        if (callbacks.Count == 0) return;
        // Copied, because a callback that starts a fade can add to the list during the loop.
        var waiting = callbacks.ToArray();
        callbacks.Clear();
        foreach (var callback in waiting) callback();
    }
}
