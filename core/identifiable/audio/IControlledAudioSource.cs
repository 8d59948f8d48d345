using Engine;

namespace QuenbyCore.Identifiable;

/// <summary>An audio source with a list of clips.</summary>
public interface IControlledAudioSource
{
    AudioClip? this[int index] { get; }
    AudioClip? Clip { get; }
    int ClipCount { get; }
    float ClipLength { get; }
    string? ClipName { get; }
    int ClipsLength { get; }
    bool IgnoreListenerPause { get; set; }
    bool IsPlaying { get; }
    bool Loop { get; }
    bool PlayOnAwake { get; }
    float Time { get; }
    int TimeSamples { get; set; }
    float Volume { get; set; }
    int GetClipIndex();
    bool IsInRange(int clipIndex);
    bool IsPlayingClip(int index);
    bool IsPlayingClip(AudioClip clip);
    void Play();
    void Play(int index);
    void Play(AudioClip? clip);
    void Stop();
}
