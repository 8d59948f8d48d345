using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;
using Version = QuenbyCore.Versioning.Version;

/// <summary>What one sees first: pictures, then a film, and then the screen is covered and the game begins.</summary>
public sealed class SplashScreen : Component
{
    private const int MOVIE_TARGET_FPS = 60;

    /// <summary>Frames between two parts. Nothing can be skipped meanwhile.</summary>
    private const int WAIT_FRAMES = 60;

    private const float ShortFade = 0.5f;
    private const string RetailDemo = "RetailDemo";

    /// <summary>Without a film the game begins at once.</summary>
    public VideoPlayer? player;

    /// <summary>Carries the music's volume, and takes it away at the end.</summary>
    public TInterpolator? fadeAudio;

    /// <summary>Appears with the film.</summary>
    public CanvasGroupFader? fadeFromLaunch;

    public ScreenFader.Settings fadeSettings = new();
    public SplashScreenSceneLoad sceneLoad = SplashScreenSceneLoad.GetDefault();
    public SplashScreenSceneLoad retaildemoSceneLoad = SplashScreenSceneLoad.GetDefault();
    public bool canSkip = true;

    private readonly Stack<SplashImage> splashImagesInternal = [];
    private VideoPlayer? movie;
    private WaitState waitState;
    private int framesWaited;
    private bool skipping;
    private bool movieEnvironmentSet;
    private int originTargetFramerate;
    private int originCaptureFramerate;
    private int originVSyncCount;

    /// <summary>What happens when the current wait has ended.</summary>
    private enum WaitState
    {
        Video = 0,
        Images = 1,
        Exit = 2,
    }

    /// <summary>Takes over behind the covered screen, and calls what it is given when the game shall begin.</summary>
    public Action<Action>? OnComplete { get; set; }

    protected override void OnStart()
    {
        InputManager.ActivateInputSet(InputManager.MenuInputSet);
        SetMovieEnvironment();
        CollectImages();
        (waitState, framesWaited) = (WaitState.Images, 0);
        movie = player.Exists() ? player.Object.Copy().Get<VideoPlayer>() : null;
        if (movie is null) NextScene();
    }

    protected override void OnFrame()
    {
        if (movie is null) return;
        if (framesWaited < WAIT_FRAMES)
        {
            if (++framesWaited == WAIT_FRAMES) GoOn();
        }
        else if (canSkip && !skipping && InputManager.AnyInputButton)
        {
            if (!movie.IsPlaying) fadeSettings.fadeOutDuration = ShortFade;
            skipping = true;
            Wait(WaitState.Exit);
        }
    }

    protected override void OnDestroyed() => LeaveMovieEnvironment();

    /// <summary>Each frame of the game is one of the film.</summary>
    private void SetMovieEnvironment()
    {
        (originTargetFramerate, originCaptureFramerate, originVSyncCount) =
            (Display.TargetFrameRate, Time.CaptureRate, Display.VerticalSync);
        (Display.TargetFrameRate, Time.CaptureRate, Display.VerticalSync) = (MOVIE_TARGET_FPS, MOVIE_TARGET_FPS, 0);
        movieEnvironmentSet = true;
    }

    private void LeaveMovieEnvironment()
    {
        if (!movieEnvironmentSet) return;
        movieEnvironmentSet = false;
        Display.TargetFrameRate = originTargetFramerate;
        Time.CaptureRate = originCaptureFramerate;
        Display.VerticalSync = originVSyncCount;
    }

    /// <summary>The build's record names the pictures that are shown, and for how long.</summary>
    private void CollectImages()
    {
        var images = new List<SplashImage>();
        GetAllInChildren(images, includeInactive: true);
        foreach (var image in images)
        {
            if (!Version.Metadata.TryGetValue(image.Name, out object? noted)) continue;
            if (float.TryParse(Convert.ToString(noted, CultureInfo.InvariantCulture), CultureInfo.InvariantCulture, out var holdTime))
                image.holdTime = holdTime;
            splashImagesInternal.Push(image);
        }
    }

    private void Wait(WaitState next) => (waitState, framesWaited) = (next, 0);

    private void GoOn()
    {
        if (waitState == WaitState.Video) PlayMovie();
        else if (waitState == WaitState.Images) PlayNextSplashScreen();
        else FadeOut();
    }

    private void PlayNextSplashScreen()
    {
        // Whoever skips has seen enough, whatever is still fading.
        if (skipping) return;
        if (splashImagesInternal.TryPop(out var image)) image.Activate(PlayNextSplashScreen);
        else Wait(WaitState.Video);
    }

    private void PlayMovie()
    {
        fadeFromLaunch.OrNull()?.FadeIn();
        movie!.TargetCamera = Get<Camera>();
        movie.Loop = false;
        movie.Failed += (_, _) => EndMovie();
        movie.EndReached += _ => EndMovie();
        movie.Play();
    }

    private void EndMovie()
    {
        if (!skipping) Wait(WaitState.Exit);
    }

    private void FadeOut()
    {
        // Nothing is left to skip: what is pressed from now on means whoever takes over.
        skipping = true;
        fadeAudio.OrNull()?.SetTarget(0f);
        if (OnComplete is not { } takeOver)
        {
            Cover(NextScene);
            return;
        }

        fadeSettings.showLoadingText = false;
        Cover(() =>
        {
            // Seconds are seconds again, however slow the machine is.
            LeaveMovieEnvironment();
            takeOver(PostComplete);
        });
    }

    private void PostComplete()
    {
        fadeSettings.showLoadingText = true;
        OnComplete = null;
        Cover(NextScene);
    }

    private void Cover(Action then)
    {
        if (ScreenFadeManager.ScreenFader is { } fader) fader.FadeOut(fadeSettings, then);
        else then();
    }

    private void NextScene()
    {
        if (Version.Metadata.HasKey(RetailDemo))
        {
            SaveManager.Instance.ClearMemory();
            retaildemoSceneLoad.Load();
        }
        else
        {
            sceneLoad.Load();
        }
    }
}
