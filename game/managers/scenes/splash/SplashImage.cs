using System;
using Engine;

/// <summary>A picture of the splash scene: it waits, appears, stays for a while and goes.</summary>
public sealed class SplashImage : Component
{
    private const float FADEIN_WAIT = 1f;

    public CanvasGroup canvasGroup = null!;
    public CanvasGroupFader fader = null!;

    /// <summary>In seconds of the game, as all times here.</summary>
    public float holdTime = 0.5f;

    private Action? callback;
    private float? fadeInT;
    private float? holdT;

    /// <summary>Shows the picture; the callback hears when it has gone.</summary>
    public void Activate(Action callback)
    {
        canvasGroup.Alpha = 0f;
        Object.SetActive(true);
        this.callback = callback;
        fadeInT = Time.Now;
    }

    protected override void OnStart()
    {
        if (fadeInT is null) canvasGroup.Alpha = 0f;
    }

    protected override void OnFrame()
    {
        if (Time.Now > fadeInT + FADEIN_WAIT)
        {
            fadeInT = null;
            fader.FadeIn(() => holdT = Time.Now);
        }

        if (Time.Now > holdT + holdTime)
        {
            holdT = null;
            fader.FadeOut(callback);
        }
    }
}
