/*
 * Turns a progress value into playback: each write to T sets the source's volume as a share of the
 * maximum, then starts or stops the source to match.
 */
using System;
using Engine;

namespace Quenby.Launcher;

/// <summary>Controls the volume of an audio source. The source is stopped at volume 0.</summary>
public sealed class AudioSourceVolumeInterpolatee : Component, IInterpolatee
{
    [Serialized] internal float _maxVolume = 1f;
    [Serialized] internal AudioSource? _audioSource;

    public float MaxVolume
    {
        get => _maxVolume;
        set => _maxVolume = Math.Clamp(value, 0f, 1f);
    }

    public float T
    {
        get => _audioSource.Exists() ? MaxVolume * Math.Clamp(_audioSource.Volume, 0f, 1f) : 0f;
        set
        {
            if (!_audioSource.Exists()) return;
            // The volume is set before Play, so playback starts at the new level. With a MaxVolume
            // of 0 the source is stopped for every T.
            var volume = _audioSource.Volume = Math.Clamp(value, 0f, 1f) * MaxVolume;
            if (!_audioSource.IsPlaying && volume > 0f) _audioSource.Play();
            else if (_audioSource.IsPlaying && volume <= 0f) _audioSource.Stop();
        }
    }

    protected override void OnReset() => _audioSource = Get<AudioSource>();
    protected override void OnCreated() => _audioSource ??= Get<AudioSource>();
}
