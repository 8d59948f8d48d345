using System;
using System.Collections.Generic;
using System.IO;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// Plays a video on a texture or over the image of a camera. Playback follows the audio clock, but advances by at most one frame of the
/// video per game frame, so that none is skipped. If a video can't be played, <see cref="Failed"/> is raised.
/// </summary>
public sealed class VideoPlayer : Component
{
    [Serialized] private string source = "";
    [Serialized] private Camera? targetCamera;
    [Serialized] private List<bool> disabledTracks = [];
    [Serialized] private List<bool> mutedTracks = [];
    private VideoDecoder? decoder;
    private Texture2D? texture;
    private string? failure;
    private bool isPreparing;
    private int attempt;
    private int firstPicture;
    private int nextPicture;
    private double playbackTime;
    private double lastClock;

    /// <summary>The path of a file in the data folder, or a web address to download from.</summary>
    public string Source
    {
        get => source;
        set
        {
            if (source == value) return;
            Close();
            source = value;
        }
    }

    /// <summary>
    /// The camera over whose image the video is shown, with its aspect ratio preserved. If null, the video is only available as
    /// <see cref="Texture"/>.
    /// </summary>
    public Camera? TargetCamera
    {
        get => targetCamera.OrNull();
        set => targetCamera = value;
    }

    [field: Serialized] public bool Loop { get; set; }

    /// <summary>Saved but not used, because playback always waits for the first frame.</summary>
    [field: Serialized] public bool WaitForFirstPicture { get; set; } = true;

    /// <summary>Whether <see cref="FrameReady"/> is raised.</summary>
    [field: Serialized] public bool SendsFrameReady { get; set; }

    /// <summary>Saved but not used, because late frames are never skipped.</summary>
    [field: Serialized] public bool SkipOnDrop { get; set; } = true;

    /// <summary>Volume of all sound tracks, 0 to 1.</summary>
    [field: Serialized] public float Volume { get; set; } = 1f;

    /// <summary>The current frame; null before the first one. Destroyed with the player.</summary>
    public Texture? Texture => texture.OrNull();

    /// <summary>True from <see cref="Play"/> until the video is paused, stopped, ends or fails.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Playback time in seconds.</summary>
    public double PlaybackTime
    {
        get => playbackTime;
        set
        {
            playbackTime = Math.Max(double.IsFinite(value) ? value : 0.0, 0.0);
            if (decoder is not null) Seek();
        }
    }

    /// <summary>Duration in seconds; 0 if unknown.</summary>
    public double Length => decoder?.Film.Length ?? 0.0;

    /// <summary>Raised when the texture contains a new frame.</summary>
    public event Action<VideoPlayer>? FrameReady;

    /// <summary>Raised at the end of the video, also after each loop.</summary>
    public event Action<VideoPlayer>? EndReached;

    /// <summary>Raised with the reason when the video can't be played.</summary>
    public event Action<VideoPlayer, string>? Failed;

    /// <summary>Starts playback. The method returns immediately; the video is loaded in the background if necessary.</summary>
    public void Play()
    {
        if (!IsActiveAndEnabled || IsPlaying) return;
        IsPlaying = true;
        lastClock = Sound.Clock;
        if (decoder is null && !isPreparing) Prepare();
        else if (decoder is { IsAtEnd: true }) PlaybackTime = 0.0;
    }

    /// <summary>Pauses the video. The current frame remains visible.</summary>
    public void Pause()
    {
        IsPlaying = false;
        foreach (var sound in decoder?.Sounds ?? []) sound.Pause();
    }

    /// <summary>Stops playback, returns to the start and removes the video from the camera's image.</summary>
    public void Stop()
    {
        Pause();
        PlaybackTime = 0.0;
        IsShown = false;
    }

    public bool IsTrackEnabled(int track) => !Get(disabledTracks, track);
    public void SetTrackEnabled(int track, bool enabled) => Set(disabledTracks, track, !enabled);
    public bool IsTrackMuted(int track) => Get(mutedTracks, track);
    public void SetTrackMuted(int track, bool muted) => Set(mutedTracks, track, muted);

    protected internal override void OnEnabled() => VideoPlayers.Add(this);

    protected internal override void OnDisabled()
    {
        VideoPlayers.Remove(this);
        Pause();
    }

    protected internal override void OnDestroyed() => Close();

    /// <summary>Whether the video is shown over the camera's image. The last frame remains visible after the end.</summary>
    internal bool IsShown { get; private set; }

    /// <summary>Shows the next frame when it is due, and raises events. Called once per game frame.</summary>
    internal void Advance()
    {
        var passed = Sound.Clock - lastClock;
        lastClock = Sound.Clock;
        if ((failure ?? decoder?.Error) is { } reason)
        {
            Fail(reason);
            return;
        }

        if (!IsPlaying || decoder is null) return;

        // Playback waits for frames that aren't decoded in time, and shows at most one per update.
        var rate = decoder.Film.Rate;
        var isFirst = nextPicture == firstPicture;
        var time = isFirst ? playbackTime : playbackTime + passed;
        var isDue = isFirst || time * rate >= nextPicture - 1e-6;
        if (isDue && !ShowNext())
        {
            playbackTime = Math.Max(playbackTime, Math.Min(time, nextPicture / rate));
            if (decoder.IsAtEnd) End();
            return;
        }

        playbackTime = Math.Min(time, nextPicture / rate);
        FollowWithSound();
        if (isDue && SendsFrameReady) Raise(FrameReady);
    }

    private bool ShowNext()
    {
        var film = decoder!.Film;
        if (texture is null || texture.IsDestroyed || texture.Width != film.Width || texture.Height != film.Height)
        {
            texture?.Destroy();
            texture = new Texture2D(film.Width, film.Height) { Name = source, Wrap = TextureWrap.Clamp };
        }

        if (!decoder.TryShow(texture)) return false;
        nextPicture++;
        return IsShown = true;
    }

    private void FollowWithSound()
    {
        for (var track = 0; track < decoder!.Sounds.Length; track++)
        {
            if (IsTrackEnabled(track)) decoder.Sounds[track].Follow(playbackTime, IsTrackMuted(track) ? 0f : Volume);
            else decoder.Sounds[track].Skip(playbackTime);
        }

        decoder.Wake();
    }

    private void End()
    {
        if (Loop) PlaybackTime = 0.0;
        else Pause();
        Raise(EndReached);
    }

    private void Seek()
    {
        firstPicture = nextPicture = (int)(playbackTime * decoder!.Film.Rate + 1e-6);
        decoder.Seek(playbackTime);
    }

    private async void Prepare()
    {
        isPreparing = true;
        var own = ++attempt;
        try
        {
            var film = await Open();
            if (own != attempt)
            {
                film.Dispose();
                return;
            }

            decoder = new VideoDecoder(film);
            Seek();
        }
        catch (Exception error)
        {
            // Reported in the next update, so that the caller of Play can still subscribe to the event.
            if (own == attempt) failure = error.Message;
        }
        finally
        {
            if (own == attempt) isPreparing = false;
        }
    }

    private async Task<Film> Open()
    {
        FilmData data;
        if (source.StartsWith("http:", StringComparison.OrdinalIgnoreCase)
            || source.StartsWith("https:", StringComparison.OrdinalIgnoreCase))
        {
            var answer = await Http.Download(source);
            if (answer.Error is { } error) throw new InvalidDataException(error);
            data = new FilmData(answer.Body);
        }
        else
        {
            data = new FilmData(PackagedData.Find(source) ?? throw new FileNotFoundException("the file doesn't exist"));
        }

        return GameLoop.Host.WorksInBackground ? await Task.Run(() => Film.Open(data)) : Film.Open(data);
    }

    private void Fail(string reason)
    {
        Close();
        EngineLog.Error($"The video {source} can't be played: {reason.TrimEnd('.')}.", this);
        foreach (var handler in Delegate.EnumerateInvocationList(Failed)) Guard.Call(this, player => handler((VideoPlayer)player, reason));
    }

    private void Raise(Action<VideoPlayer>? handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            if (IsDestroyed) return;
            try
            {
                handler(this);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, this);
            }
        }
    }

    /// <summary>Stops playback and releases the video and its texture.</summary>
    internal void Close()
    {
        Pause();
        IsShown = false;
        attempt++;
        isPreparing = false;
        failure = null;
        decoder?.Dispose();
        decoder = null;
        texture?.Destroy();
        texture = null;
        playbackTime = 0.0;
    }

    private static bool Get(List<bool> flags, int track) => track >= 0 && track < flags.Count && flags[track];

    private static void Set(List<bool> flags, int track, bool value)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(track);
        while (flags.Count <= track) flags.Add(false);
        flags[track] = value;
    }
}
