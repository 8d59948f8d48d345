using System.Collections;
using Engine;

/// <summary>Covers a scene until it is allowed to become visible.</summary>
public sealed class FadeOnStart : Component
{
    /// <summary>Number of frames for which a new scene stays covered, until its objects have settled.</summary>
    private const int FramesToSettle = 16;

    public bool canAdvance;
    public CanvasGroupFader fader = null!;

    public bool CanAdvance
    {
        get => canAdvance;
        set => canAdvance = value;
    }

    public bool DoneFading { get; private set; }

    public IEnumerator FadeOut()
    {
        while (!canAdvance) yield return Wait.FrameEnd;
        for (var frame = 0; frame < FramesToSettle; frame++) yield return Wait.FrameEnd;
        fader.FadeOut(() => DoneFading = true);
    }

    protected override void OnStart()
    {
        fader.canvasGroup.Alpha = 1f;
        StartRoutine(FadeOut());
    }
}
