using System;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Plays one of several clips, and saves the clip, position and volume.</summary>
public partial class ControlledAudioSource : InterpolateableStateBehaviour, IControlledAudioSource, IController
{
    public AudioSource? audioSource;
    public AudioClip[] clips = [];

    /// <summary>The order in which clips are chosen.</summary>
    public SequenceMode sequence;

    /// <summary>Whether this component only selects the clips, because other code starts the audio source.</summary>
    public bool disconnectAudioSource;

    /// <summary>The <see cref="Volume"/> from which on the audio source plays at its full volume.</summary>
    public float maxVolume = 1f;

    private AudioClip[]? internalClips;
    private Sequence<AudioClip>? clipSequence;
    private float volumeFactor = 1f;
    private (int Frame, AudioClip? Clip, double Time) cachedSampleTime = (-1, null, 0.0);
    private ForwarderSlot<AudioFilterReadForwarder> audioFilterRead;

    /// <summary>Raised on the mixing thread with the source's samples.</summary>
    public new event Action<SceneObject, float[], int> OnAudioFilterRead
    {
        add => audioFilterRead.Ensure(audioSource.OrNull()?.Object ?? Object).AudioFilterRead += value;
        remove
        {
            if (audioFilterRead.Current is { } forwarder) forwarder.AudioFilterRead -= value;
            audioFilterRead.Release();
        }
    }


    public AudioClip? this[int index] => InternalClips[index];
    public AudioClip? Clip => audioSource.OrNull()?.Clip;
    public int ClipCount => InternalClips.Length;
    public float ClipLength => Clip?.Length ?? 0f;
    public string? ClipName => Clip?.Name;
    public int ClipsLength => ClipSequence.Count;
    public int ClipSamples => Clip?.FrameCount ?? -1;

    /// <summary>The configured clips, followed by the audio source's own clip if it isn't one of them.</summary>
    private AudioClip[] InternalClips => internalClips ??= Clip is { } own && !clips.Contains(own) ? [.. clips, own] : clips;

    private Sequence<AudioClip> ClipSequence => clipSequence ??= new Sequence<AudioClip>(InternalClips, sequence);


    public float Time => Clip is null ? -1f : audioSource!.PlaybackTime;

    public int TimeSamples
    {
        get => Clip is null ? -1 : audioSource!.SamplePosition;
        set => SetTimeSamples(value);
    }

    /// <summary>Playback position in seconds, exact to the sample.</summary>
    public double SampleTime
    {
        get => Clip is { FrameCount: > 0 } clip ? (double)clip.Length / clip.FrameCount * TimeSamples : -1.0;
        set
        {
            if (Clip is { Length: > 0f } clip)
                SetTimeSamples((int)Math.Round(clip.FrameCount / (double)clip.Length * value, MidpointRounding.ToEven));
        }
    }

    /// <summary>Playback position in seconds, which stays the same during a frame.</summary>
    public double CachedSampleTime
    {
        get
        {
            if (cachedSampleTime.Frame != Engine.Time.FrameCount || !ReferenceEquals(cachedSampleTime.Clip, Clip))
                cachedSampleTime = (Engine.Time.FrameCount, Clip, SampleTime);
            return cachedSampleTime.Time;
        }
    }


    /// <summary>Volume from 0 to 1. The audio source's own volume is this value divided by <see cref="maxVolume"/>.</summary>
    public float Volume
    {
        get => volumeFactor == 0f ? 0f : audioSource!.Volume / volumeFactor;
        set => audioSource!.Volume = MathUtility.Clamp01(value) * volumeFactor;
    }

    public bool IsPlaying => audioSource.OrNull()?.IsPlaying ?? false;
    public bool Loop => audioSource!.Loop;
    public bool PlayOnAwake => audioSource!.PlayOnCreation;

    public bool IgnoreListenerPause
    {
        get => audioSource!.IgnoreListenerPause;
        set => audioSource!.IgnoreListenerPause = value;
    }

    public PlayState PlayState =>
        IsPlaying ? PlayState.Playing : TimeSamples > 0 && TimeSamples < ClipSamples ? PlayState.Paused : PlayState.Stopped;

    public object? ControlledObject
    {
        get => audioSource.OrNull();
        set => SetControlledObject(value);
    }

    public bool SetControlledObject(object? controlledObject) => ControlledField.TrySet(ref audioSource, controlledObject);

    public int GetClipIndex() => Clip is { } clip ? ClipSequence.IndexOf(clip) : -1;
    public bool IsInRange(int clipIndex) => ErrorCheckUtility.InIndexRange(clipIndex, ClipCount);
    public bool IsPlayingClip(int index) => IsPlaying && index == GetClipIndex();
    public bool IsPlayingClip(AudioClip clip) => IsPlaying && ReferenceEquals(clip, Clip);

    public void Play() => Play(ClipSequence.Get(sequence));
    public virtual void Play(int index) => Play(ClipSequence.Get(index, sequence));

    public virtual void Play(AudioClip? clip)
    {
        StopInternal();
        if (!ReferenceEquals(Clip, clip)) audioSource!.Clip = clip;
        if (!disconnectAudioSource) audioSource!.Play();
        SetTimeSamples(0);
    }

    public virtual void Stop() => StopInternal();

    public override string ToString()
    {
        if (!audioSource.Exists()) return base.ToString();
        if (audioSource.Mute) return "Muted";
        return IsPlaying ? FormattableString.Invariant($"Playing: {Clip} (Volume: {audioSource.Volume})") : "Stopped";
    }

    /// <summary>Ignores a position outside the clip, which can come from a save made with a longer clip.</summary>
    protected virtual void SetTimeSamples(int timeSamples)
    {
        if (ErrorCheckUtility.InIndexRange(timeSamples, ClipSamples)) audioSource!.SamplePosition = timeSamples;
    }

    protected virtual void StopInternal() => audioSource!.Stop();

    protected override IInterpolateeCollection GetInterpolatees() =>
        new InterpolateeDictionary { { 0, new DelegateInterpolatee("Volume", () => Volume, value => Volume = value) } };

    protected override void OnReset() => audioSource = Get<AudioSource>();
    protected override void OnEdited() => maxVolume = MathUtility.Clamp01(maxVolume);

    protected override void OnCreated()
    {
        // With a maximum volume of 0, the factor is 0, too, so that the source stays silent and there is no division by zero.
        volumeFactor = maxVolume > 0f ? 1f / maxVolume : 0f;
        if (audioSource.Exists()) startVolume = Volume;
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (audioSource is { IsDestroyed: false, PlayOnCreation: true }) Play();
    }
}
