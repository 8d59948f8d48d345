using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Fades the screen out to cover it, and in to uncover it, in real time. A new fade replaces the current one.</summary>
public sealed partial class ScreenFader : Component
{
    /// <summary>
    /// Number of frames to wait before a fade-in. The first frames of a new scene take so long that the beginning of the fade would be
    /// skipped.
    /// </summary>
    private const int LAG_WAIT_FRAMES = 3;

    public Settings settings = new();

    /// <summary>Covers the screen. Defaults to the image on the same object.</summary>
    public RawImage? image;

    private Settings originalSettings = new();
    private float t;
    private float targetT;

    // Whether a fade-in has been requested but hasn't started yet. It starts some frames after the current fade has ended.
    private bool isReturnWanted;
    private int waitFrames;
    private Action? fadeWaitCallback;

    public bool IsFading { get; private set; }

    /// <summary>0 if the scene is completely visible, 1 if completely covered.</summary>
    public float T => t;

    public float TargetT => targetT;

    /// <summary>Whether the scene is completely covered and no fade-in was requested.</summary>
    internal bool IsCovered => t == 1f && !IsFading && !isReturnWanted;

    /// <summary>Speed of the current fade, as a fraction per second.</summary>
    public float Speed => 1f / (targetT > 0f ? settings.fadeOutDuration : settings.fadeInDuration);

    public Interpolation Interpolation => targetT > 0f ? settings.fadeOutInterpolation : settings.fadeInInterpolation;

    /// <summary>Called when the current fade has ended, but never if another fade replaces it.</summary>
    public Action? callback { get; set; }

    public void FadeOut(Action? callback = null, bool instant = false) => FadeOut(ImageColor, callback, instant, null);
    public void FadeOut(Settings settings, Action? callback = null, bool instant = false) =>
        FadeOut(ImageColor, callback, instant, settings);

    public void FadeOut(Color targetColor, Action? callback, bool instant, Settings? settings)
    {
        isReturnWanted = false;
        fadeWaitCallback = null;
        this.settings = settings ?? originalSettings;
        if (image.Exists()) image.Color = new Color(targetColor.r, targetColor.g, targetColor.b, image.Color.a);
        SetTarget(1f, callback, instant);
    }

    public void FadeIn(Action? callback = null, bool instant = false)
    {
        if (instant)
        {
            isReturnWanted = false;
            SetTarget(0f, callback, instant: true);
            return;
        }

        isReturnWanted = IsFading = true;
        waitFrames = LAG_WAIT_FRAMES;
        fadeWaitCallback = callback;
        ShowOpacity();
    }

    public void FadeIn(Settings settings, Action? callback = null, bool instant = false)
    {
        this.settings = settings ?? originalSettings;
        FadeIn(callback, instant);
    }

    protected override void OnCreated()
    {
        image = image.OrNull() ?? Get<RawImage>();
        originalSettings = settings;
        ShowOpacity();
    }

    protected override void OnFrame()
    {
        if (IsFading)
        {
            if (t == targetT)
            {
                IsFading = false;
                ReachTarget();
            }
            else
            {
                t = MathUtility.MoveTowards(t, targetT, Speed, Time.UnscaledDelta);
            }

            ShowOpacity();
        }
        else if (isReturnWanted && --waitFrames == 0)
        {
            isReturnWanted = false;
            t = 1f;
            SetTarget(0f, fadeWaitCallback, instant: false);
        }
    }

    protected override void OnEdited()
    {
        settings.fadeOutDuration = Math.Max(settings.fadeOutDuration, 0f);
        settings.fadeInDuration = Math.Max(settings.fadeInDuration, 0f);
    }

    private Color ImageColor => image.OrNull()?.Color ?? Color.Black;

    private AudioMixerSnapshotState? Snapshot => targetT == 1f ? settings.fadeOutAudioSnapshot : settings.fadeInAudioSnapshot;

    private void SetTarget(float target, Action? callback, bool instant)
    {
        this.callback = callback;
        targetT = target;
        if (Snapshot.Exists() && DeprecatedAudioManager.HasInstance) DeprecatedAudioManager.Instance!.AddAudioMixerSnapshotState(Snapshot);
        if (instant)
        {
            t = target;
            IsFading = false;
            ShowOpacity();
            ReachTarget();
            return;
        }

        IsFading = true;
        if (PersistentUIManager.HasInstance) PersistentUIManager.LoadingIndicator?.DoFade(settings.showLoadingText ? targetT : 0f);
    }

    private void ReachTarget()
    {
        if (Snapshot.Exists() && DeprecatedAudioManager.HasInstance)
            DeprecatedAudioManager.Instance!.RemoveAudioMixerSnapshotState(Snapshot);
        // If a fade-in has already been requested, its settings must stay in effect until the fade-in has ended.
        if (!isReturnWanted) settings = originalSettings;
        var ended = callback;
        callback = null;
        ended?.Invoke();
    }

    /// <summary>
    /// Updates the opacity of the image. After a fade-in has been requested, the screen stays covered until the fade-in starts.
    /// </summary>
    private void ShowOpacity()
    {
        if (!image.Exists()) return;
        var opacity = isReturnWanted ? 1f : Interpolate.Get(t, Interpolation);
        image.Color = new Color(image.Color.r, image.Color.g, image.Color.b, opacity);
        image.Enabled = opacity > 0f;
    }
}
