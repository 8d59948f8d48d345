using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;
using Version = QuenbyCore.Versioning.Version;

/// <summary>The first screen of the game. It shows images and a video, then covers the screen and starts the game.</summary>
public sealed class SplashScreen : Component
{
    private const int MOVIE_TARGET_FPS = 60;

    /// <summary>Number of frames between two parts of the splash screen, in which the player can't skip anything.</summary>
    private const int WAIT_FRAMES = 60;

    private const float ShortFade = 0.5f;
    private const string RetailDemo = "RetailDemo";

    /// <summary>Without a video player, the game starts immediately.</summary>
    public VideoPlayer? player;

    /// <summary>Controls the music's volume, and fades it out at the end of the splash screen.</summary>
    public TInterpolator? fadeAudio;

    /// <summary>The part of the screen that fades in when the video starts.</summary>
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

    /// <summary>What the splash screen does after the current wait: play the video, show the images, or end.</summary>
    private enum WaitState
    {
        Video = 0,
        Images = 1,
        Exit = 2,
    }

    /// <summary>Called when the screen is covered at the end. Receives a callback that starts the game.</summary>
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

    /// <summary>
    /// Sets the game to the frame rate of the video, so that each frame of the game shows exactly one frame of the video.
    /// </summary>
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

    /// <summary>Collects the images to show. The build's metadata contains their names and durations.</summary>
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
        // If the player has skipped the splash screen, no more images follow, even if one is still fading.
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
        // Prevents another skip, because input is now meant for the next screen.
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
            // Ends the fixed time step per frame that was used for the video, because the game would run too slowly with it on a slow
            // machine.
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
