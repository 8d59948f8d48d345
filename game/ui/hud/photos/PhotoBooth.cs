using System;
using System.Collections;
using System.IO;
using Engine;
using QuenbyCore.Utility;
using QuenbyCore.Utility.Screenshot;

/// <summary>Lets the player take a picture of the paused level without the HUD, and share it.</summary>
public sealed class PhotoBooth : Component
{
    private const string PictureName = "screenshot.png";

    /// <summary>Maximum real seconds to wait until the picture has been written.</summary>
    private const float LongestWait = 5f;

    /// <summary>Tween that blurs the background of the finished picture when it moves to 1.</summary>
    public TInterpolator backgroundBlurInterpolator = null!;

    /// <summary>Tween that shows the camera frame around the visible area at 1 and hides it at 0.</summary>
    public TInterpolator cameraInterpolator = null!;

    /// <summary>Tween that shows the finished picture at 1 and hides it at 0.</summary>
    public TInterpolator sharemenuInterpolator = null!;

    public RectTransform screenShotContainer = null!;
    public RawImage previewImage = null!;
    public ScreenshotCamera? camera;
    public AudioMixerSnapshotState? idleSnapshot;
    public AudioMixerSnapshotState? actionSnapshot;
    public ControlledAudioSource? ambienceLoop;
    public ControlledAudioSource? shutterSound;

    private readonly SafeAction<bool> photoBoothActivated = new();
    private bool cameraMode;
    private ScreenshotFileResult? screenshotFileResult;
    private Texture2D? picture;

    /// <summary>Raised with true when the photo booth opens, and with false when it closes.</summary>
    public event Action<bool> PhotoBoothActivated
    {
        add => photoBoothActivated.Subscribe(value);
        remove => photoBoothActivated.Unsubscribe(value);
    }

    public bool IsActive { get; private set; }

    public void OpenBooth()
    {
        TimeManager.Instance.PauseGame();
        IsActive = true;
        Frame(true);
        ToggleAudio(true);
        photoBoothActivated.Invoke(true);
    }

    public void CloseBooth()
    {
        if (!IsActive) return;
        ToggleAudio(false);
        TimeManager.Instance.UnPauseGame();
        IsActive = false;
        ResetShareScreen();
        Frame(false);
        photoBoothActivated.Invoke(false);
    }

    /// <summary>
    /// Takes a picture. The photo mode's frame must fade out first, because it would otherwise be visible in the picture.
    /// </summary>
    public void TakeScreenShot()
    {
        if (!cameraMode) return;
        shutterSound.OrNull()?.Play();
        Frame(false);
        cameraInterpolator.OnStateChanged += HandleFrameGone;
    }

    public void ShareScreeShot()
    {
        if (screenshotFileResult is { IsOver: true } file) Application.ShareFile(file.FileName);
    }

    public void ReturnToCamera()
    {
        ResetShareScreen();
        Frame(true);
    }

    public void ResetShareScreen()
    {
        backgroundBlurInterpolator.SetTarget(0f);
        sharemenuInterpolator.SetTarget(0f);
    }

    /// <summary>
    /// Hides the HUD and saves a picture. The HUD is restored even if this fails. The callback receives whether there is a picture.
    /// </summary>
    public IEnumerator SaveScreenshot(Action<bool> callback)
    {
        var wasShown = IngameUIManager.UIEnabled;
        IngameUIManager.UIEnabled = false;
        yield return null;
        screenshotFileResult = Screenshot.CaptureMobileScreenshotPngFile(PictureName, superSize: 1);
        var givesUp = Time.SinceStartPrecise + LongestWait;
        while (screenshotFileResult is { IsOver: false } && Time.SinceStartPrecise < givesUp) yield return null;
        IngameUIManager.UIEnabled = wasShown;
        var isTaken = screenshotFileResult is { IsOver: true };
        if (isTaken) this.Debug("Screenshot taken");
        else this.Error("The photo {0} is missing, because writing its file failed or took too long.", PictureName);
        callback(isTaken);
    }

    public void ToggleAudio(bool on)
    {
        if (ambienceLoop.Exists())
        {
            if (on) ambienceLoop.Play(0);
            else ambienceLoop.Stop();
        }

        if (DeprecatedAudioManager.Instance is not { } sound) return;
        if (on)
        {
            sound.AddAudioMixerSnapshotState(CombatManager.InCombat ? actionSnapshot : idleSnapshot);
            return;
        }

        sound.RemoveAudioMixerSnapshotState(idleSnapshot);
        sound.RemoveAudioMixerSnapshotState(actionSnapshot);
    }

    protected override void OnStart()
    {
        backgroundBlurInterpolator.SetTarget(0f);
        cameraInterpolator.SetT(0f);
        sharemenuInterpolator.SetT(0f);
        Frame(false);
    }

    protected override void OnFrame()
    {
        if (InputManager.MenuAction.OpenPhotoBooth.WasPressed) OpenBooth();
    }

    protected override void OnDestroyed() => picture?.Destroy();

    protected override void OnQuit()
    {
        if (screenshotFileResult is { } file && File.Exists(file.FileName)) File.Delete(file.FileName);
    }

    private void Frame(bool isFraming)
    {
        cameraMode = isFraming;
        cameraInterpolator.SetTarget(isFraming ? 1f : 0f);
        camera.OrNull()?.Enabled = isFraming;
    }

    private void HandleFrameGone(TInterpolator frame, TInterpolatorState state)
    {
        if (state is not (TInterpolatorState.ForwardReached or TInterpolatorState.BackwardsReached)) return;
        cameraInterpolator.OnStateChanged -= HandleFrameGone;
        // The coroutine must continue if the photo booth is destroyed, because it restores the HUD.
        if (IsActive) Updater.RunRoutine(SaveScreenshot(OnScreenShotSaved));
    }

    private void OnScreenShotSaved(bool isTaken)
    {
        if (!this.Exists() || !IsActive) return;
        picture?.Destroy();
        picture = isTaken ? Texture2D.Decode(File.ReadAllBytes(screenshotFileResult!.FileName)) : null;
        if (picture is null)
        {
            ReturnToCamera();
            return;
        }

        sharemenuInterpolator.SetTarget(1f);
        backgroundBlurInterpolator.SetTarget(1f);
        previewImage.Texture = picture;
        screenShotContainer.SetWidth((float)picture.Width / picture.Height * screenShotContainer.Rect.height);
    }
}
