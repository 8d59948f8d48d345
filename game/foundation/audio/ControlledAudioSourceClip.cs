using System;
using Engine;

/// <summary>Reference to an audio source and one of its clips. Index 0 lets the source choose; 1 is the first clip.</summary>
[Serializable]
public sealed class ControlledAudioSourceClip
{
    public ControlledAudioSource? audioSource;
    public int index;

    public bool UseClip => index > 0;
    public int ClipIndex => index - 1;
    public bool IsPlaying => audioSource.Exists() && (UseClip ? audioSource.IsPlayingClip(ClipIndex) : audioSource.IsPlaying);

    public void Play()
    {
        if (!audioSource.Exists()) return;
        if (!UseClip) audioSource.Play();
        else if (audioSource.IsInRange(ClipIndex)) audioSource.Play(ClipIndex);
        else Log.ErrorNoContext("Cannot play index {0} of {1}.", ClipIndex, audioSource.Name);
    }

    /// <summary>Plays the clip to its end, even if the source is stopped or destroyed.</summary>
    public void PlayDetached()
    {
        if (!audioSource.Exists()) return;
        var isDetached = audioSource.disconnectAudioSource;
        audioSource.disconnectAudioSource = true;
        Play();
        audioSource.disconnectAudioSource = isDetached;
    }

    public void SetVolumeAndPlay(float volume)
    {
        if (!audioSource.Exists()) return;
        audioSource.Volume = volume;
        Play();
    }

    /// <summary>Stops the source. Returns whether it was stopped.</summary>
    public bool Stop(bool stopOnlyIfPlaying)
    {
        if (!audioSource.Exists() || (stopOnlyIfPlaying && !IsPlaying)) return false;
        audioSource.Stop();
        return true;
    }
}
