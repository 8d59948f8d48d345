using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>
/// Plays the video of a news item, with a control bar that hides automatically. An open video receives all keyboard and gamepad input.
/// </summary>
public sealed partial class VideoViewer : Component, IPointerClickListener
{
    /// <summary>Seconds without input after which the control bar is hidden.</summary>
    [Serialized] internal float _controlsBarHoldTime = 4f;

    [Serialized] internal RawImage? _image;
    [Serialized] internal Interpolator? _backgroundInterpolator;
    [Serialized] internal Interpolator? _pauseDarkenInterpolator;
    [Serialized] internal Interpolator? _controlsInterpolator;
    [Serialized] internal Interpolator? _frameInterpolator;
    [Serialized] internal AspectRatioFitter? _aspectRatioFitter;
    [Serialized] internal Spinner? _spinner;

    private readonly List<VideoControl> _controls = [];
    private string? _youtubeLink;
    private VideoPlayer? _player;
    private WebHelper? _webHelper;
    private AudioManager? _audioManager;
    private int _activeControl;
    private float _lastInteractTime;
    private bool isOpen;

    // The time at which the video has disappeared. Infinite until a video has been closed.
    private float _closingEnd = float.PositiveInfinity;

    // Incremented whenever a video is opened or closed, to detect outdated asynchronous operations.
    private int turn;

    public void Initialize(WebHelper webHelper, AudioManager audioManager)
    {
        (_webHelper, _audioManager) = (webHelper, audioManager);
        GetAllInChildren(_controls, includeInactive: true);
        Object.SetActive(false);
        foreach (var control in _controls)
        {
            control.PointerClicked += ControlPointerClicked;
            control.PointerHover += ControlPointerHover;
        }

        Application.FocusChanged += ApplicationFocusChanged;
    }

    public async Task PlayVideo(News news)
    {
        var own = ++turn;
        isOpen = true;
        Release();
        _spinner.OrNull()?.SetActive(true);
        Navigation.SetActive(false);
        Object.SetActive(true);
        _audioManager!.PlayMusic(false).Forget();
        _pauseDarkenInterpolator!.SetT(0f);
        ResetControls();
        _frameInterpolator!.SetT(0f);
        _backgroundInterpolator!.SetT(0f);
        var backdrop = _backgroundInterpolator.SetTarget(true);
        var visual = await _webHelper!.GetVideo(CreateUri(news.Uri, news.Link));
        await backdrop;
        if (own != turn) return;
        if (visual is { Video: { } player, Texture: { } texture }) Show(player, texture, news.Youtube);
        else Exit();
    }

    /// <summary>Closes the video, even while it is still loading.</summary>
    public void Exit()
    {
        if (!isOpen) return;
        turn++;
        isOpen = false;
        _spinner.OrNull()?.SetActive(false);
        _youtubeLink = null;
        _audioManager!.PlayMusic(true).Forget();
        _controlsInterpolator!.SetTarget(false).Forget();
        Release();
        _backgroundInterpolator!.SetTarget(false).Forget();
        _frameInterpolator!.SetTarget(false).Forget();
        _closingEnd = Time.UnscaledNow + MathF.Max(_backgroundInterpolator.durationOut, _frameInterpolator.durationOut);
    }

    /// <summary>Returns a complete address unchanged, otherwise its path in the news item's folder.</summary>
    public static string CreateUri(string? path, string? link) =>
        link?.StartsWith("http", StringComparison.Ordinal) == true ? link : $"{path?.Trim('/')}/{link}";

    /// <summary>With touch input, a tap is the only way to show the control bar.</summary>
    public void OnPointerClick(PointerEvent data) => UpdateInteractTimer();

    protected override void OnFrame()
    {
        if (!isOpen)
        {
            // Closing always takes the same time, even if the video had hardly appeared. If a player presses Back twice in a row, the
            // second press would otherwise close the whole news screen.
            if (Time.UnscaledNow < _closingEnd) return;
            Navigation.SetActive(true);
            Object.SetActive(false);
            return;
        }

        if (Mouse.HasMoved) UpdateInteractTimer();
        else if (Time.UnscaledNow > _lastInteractTime) _controlsInterpolator!.SetTarget(false);
    }

    protected override void OnDestroyed() => Application.FocusChanged -= ApplicationFocusChanged;

    private void Show(VideoPlayer player, Texture texture, string? youtube)
    {
        _spinner.OrNull()?.SetActive(false);
        _youtubeLink = youtube;
        foreach (var control in _controls) control.YoutubeActive = !string.IsNullOrEmpty(youtube);
        _frameInterpolator!.SetTarget(true);
        _player = player;
        (player.Loop, player.SkipOnDrop, player.Volume) = (false, false, _audioManager!.MusicVolume);
        player.EndReached -= VideoEndReached;
        player.EndReached += VideoEndReached;
        player.Failed -= VideoFailed;
        player.Failed += VideoFailed;
        player.SetTrackEnabled(0, true);
        player.SetTrackMuted(0, false);
        // Starts again, because the video may already have been playing on a news card.
        if (player.PlaybackTime > 0.0) player.PlaybackTime = 0.0;
        (_image!.Texture, _image.Color) = (texture, Color.White);
        player.Play();
        if (_aspectRatioFitter.Exists()) _aspectRatioFitter.AspectRatio = Utils.GetAspectRatio(texture);
        UpdateInteractTimer();
    }

    /// <summary>Stops the video and makes its player loop without sound again, because a news card may use it.</summary>
    private void Release()
    {
        if (_player.OrNull() is { } player)
        {
            player.EndReached -= VideoEndReached;
            player.Failed -= VideoFailed;
            player.Stop();
            player.Loop = true;
            player.SetTrackEnabled(0, false);
            player.SetTrackMuted(0, true);
        }

        _player = null;
    }

    private void VideoEndReached(VideoPlayer source) => Exit();
    private void VideoFailed(VideoPlayer source, string reason) => Exit();
}
