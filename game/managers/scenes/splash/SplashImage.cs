using System;
using Engine;

/// <summary>An image of the splash screen. It fades in after a delay, stays and fades out.</summary>
public sealed class SplashImage : Component
{
    private const float FADEIN_WAIT = 1f;

    public CanvasGroup canvasGroup = null!;
    public CanvasGroupFader fader = null!;

    /// <summary>Seconds for which the image is shown. All times in this class are in game time.</summary>
    public float holdTime = 0.5f;

    private Action? callback;
    private float? fadeInT;
    private float? holdT;

    /// <summary>Shows the image. The callback is called when the image has disappeared.</summary>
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
