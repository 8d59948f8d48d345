using System;
using System.Collections.Generic;
using System.IO;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// Plays a film on a texture or over a camera's picture. Its time follows the audio clock, but by at most one picture a frame,
/// so that none is skipped. A film that fails raises <see cref="Failed"/>, and the game goes on.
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

    /// <summary>A file in the packaged data folder, or an address from which the film is downloaded first.</summary>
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

    /// <summary>The camera over whose picture the film fills the view at its own proportions; without one it plays on
    /// <see cref="Texture"/> only.</summary>
    public Camera? TargetCamera
    {
        get => targetCamera.OrNull();
        set => targetCamera = value;
    }

    [field: Serialized] public bool Loop { get; set; }

    /// <summary>Stored only: time never runs before the first picture is there.</summary>
    [field: Serialized] public bool WaitForFirstPicture { get; set; } = true;

    /// <summary>Raises <see cref="FrameReady"/> for each picture.</summary>
    [field: Serialized] public bool SendsFrameReady { get; set; }

    /// <summary>Stored only: pictures are never skipped.</summary>
    [field: Serialized] public bool SkipOnDrop { get; set; } = true;

    /// <summary>Of all its sound tracks, 0 to 1.</summary>
    [field: Serialized] public float Volume { get; set; } = 1f;

    /// <summary>Holds the present picture; nothing before the first one. It belongs to the player.</summary>
    public Texture? Texture => texture.OrNull();

    /// <summary>True from <see cref="Play"/> until pause, stop, end or error.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Seconds into the film; can be set at any moment.</summary>
    public double PlaybackTime
    {
        get => playbackTime;
        set
        {
            playbackTime = Math.Max(double.IsFinite(value) ? value : 0.0, 0.0);
            if (decoder is not null) Seek();
        }
    }

    /// <summary>Seconds; 0 while nobody knows.</summary>
    public double Length => decoder?.Film.Length ?? 0.0;

    /// <summary>The texture holds a new picture.</summary>
    public event Action<VideoPlayer>? FrameReady;

    /// <summary>The film has come to its end, at each pass.</summary>
    public event Action<VideoPlayer>? EndReached;

    /// <summary>The film cannot be played, with the reason.</summary>
    public event Action<VideoPlayer, string>? Failed;

    /// <summary>Returns at once; what is missing is prepared in the background.</summary>
    public void Play()
    {
        if (!IsActiveAndEnabled || IsPlaying) return;
        IsPlaying = true;
        lastClock = Sound.Clock;
        if (decoder is null && !isPreparing) Prepare();
        else if (decoder is { IsAtEnd: true }) PlaybackTime = 0.0;
    }

    /// <summary>Keeps time and picture.</summary>
    public void Pause()
    {
        IsPlaying = false;
        foreach (var sound in decoder?.Sounds ?? []) sound.Pause();
    }

    /// <summary>Returns to the beginning, and leaves the camera's picture as it was.</summary>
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

    /// <summary>Whether a picture lies over the camera's; the last one stays after the end.</summary>
    internal bool IsShown { get; private set; }

    /// <summary>Phase 2: shows the next picture when its time has come, and raises events.</summary>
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

        // The picture that is due next holds time back until it is there, and one at most comes in a frame.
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
            // Raised with the next frame: whoever has called Play may subscribe first.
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
            data = new FilmData(PackagedData.Find(source) ?? throw new FileNotFoundException("there is no such file"));
        }

        return GameLoop.Host.WorksInBackground ? await Task.Run(() => Film.Open(data)) : Film.Open(data);
    }

    private void Fail(string reason)
    {
        Close();
        EngineLog.Error($"The film {source} cannot be played: {reason.TrimEnd('.')}.", this);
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

    /// <summary>Gives the film and its picture back.</summary>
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
