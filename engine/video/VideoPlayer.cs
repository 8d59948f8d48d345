using System;

namespace Engine;

/// <summary>Plays a film on a texture or over a camera's picture. A film that fails raises <see cref="Failed"/>, and the game goes on.</summary>
public sealed class VideoPlayer : Component
{
    /// <summary>A packaged file, or the address of one to download.</summary>
    [field: Serialized] public string Source { get; set; } = "";

    [field: Serialized] public bool Loop { get; set; }

    /// <summary>Time begins to run only once the first picture is there.</summary>
    [field: Serialized] public bool WaitForFirstPicture { get; set; } = true;

    /// <summary>Raises <see cref="FrameReady"/> for each picture.</summary>
    [field: Serialized] public bool SendsFrameReady { get; set; }

    /// <summary>Stored only: pictures are never skipped.</summary>
    [field: Serialized] public bool SkipOnDrop { get; set; } = true;

    /// <summary>The present picture; nothing before the first one.</summary>
    public Texture? Texture { get; private set; }

    /// <summary>True from <see cref="Play"/> until pause, stop, end or error.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Seconds into the film.</summary>
    public double PlaybackTime { get; set; }

    /// <summary>0 until the film has been opened.</summary>
    public double Length { get; private set; }

    /// <summary>The texture holds a new picture.</summary>
    public event Action<VideoPlayer>? FrameReady;

    /// <summary>The film has come to its end, at each pass.</summary>
    public event Action<VideoPlayer>? EndReached;

    /// <summary>The film cannot be played, with the reason.</summary>
    public event Action<VideoPlayer, string>? Failed;

    public void Play() => throw new NotImplementedException();
    public void Pause() => throw new NotImplementedException();
    public void Stop() => throw new NotImplementedException();
    public bool IsTrackEnabled(int track) => throw new NotImplementedException();
    public void SetTrackEnabled(int track, bool enabled) => throw new NotImplementedException();
    public bool IsTrackMuted(int track) => throw new NotImplementedException();
    public void SetTrackMuted(int track, bool muted) => throw new NotImplementedException();

    private void ShowPicture() => FrameReady?.Invoke(this);
    private void End() => EndReached?.Invoke(this);
    private void Fail(string reason) => Failed?.Invoke(this, reason);
}
