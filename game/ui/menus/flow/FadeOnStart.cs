using System.Collections;
using Engine;

/// <summary>Covers a scene until it is said that it may be seen.</summary>
public sealed class FadeOnStart : Component
{
    /// <summary>What appears with the scene needs some frames to settle.</summary>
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
