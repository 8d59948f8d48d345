using System;
using Engine;
using QuenbyCore;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// Plays one of several clips at a time, unless a more important clip is playing on this source or elsewhere in the scene. Disabled while
/// silent.
/// </summary>
public partial class ControlledAudioSource : Component, IIdentifiable
{
    public PrioritizedAudioClipCollection prioritizedClips = new();

    public SequenceMode sequence;

    /// <summary>Whether each clip is played by a separate copy, which continues even if this source is stopped or destroyed.</summary>
    public bool disconnectAudioSource;

    /// <summary>Whether a volume of 1 stands for the initial volume of the audio source.</summary>
    public bool currentVolumeIsMaxVolume;

    public bool ignoreListenerPauseOnStart;

    [Serialized] private short identifier;
    [Serialized] private AudioSource? cachedAudioSource;

    private PrioritizedAudioClip?[]? internalClips;
    private Sequence<PrioritizedAudioClip?>? clipSequence;
    private PrioritizedAudioClip? currentClip;
    private float volumeFactor = 1f;

    // The playing clip, as registered with the scene's audio manager. If a separate copy of this audio source plays the clip, oneShot is
    // that copy.
    private PrioritizedAudioClip? registeredClip;
    private PlayOnceAudioSource? oneShot;
    private Action<PrioritizedAudioClip>? priorityChanged;

    public virtual short Identifier
    {
        get => identifier;
        set => identifier = value;
    }

    /// <summary>Plays the clips. Defaults to the source on the same object.</summary>
    public AudioSource CachedAudioSource
    {
        get => cachedAudioSource ??= Get<AudioSource>() ?? Object.Add<AudioSource>();
        set => cachedAudioSource = value;
    }


    public AudioClip? this[int index] => InternalClips[index]?.clip;
    public AudioClip? Clip => CachedAudioSource.Clip;
    public int ClipCount => InternalClips.Length;
    public int ClipsLength => ClipSequence.Count;
    public float ClipLength => Clip?.Length ?? 0f;
    public string? ClipName => Clip?.Name;
    public int ClipSamples => Clip?.FrameCount ?? -1;

    internal Sequence<PrioritizedAudioClip?> ClipSequence =>
        clipSequence ??= new Sequence<PrioritizedAudioClip?>(InternalClips, sequence, SharedRandom.Sounds);

    /// <summary>The clips from the level, plus the audio source's own clip if it isn't among them.</summary>
    private PrioritizedAudioClip?[] InternalClips
    {
        get
        {
            if (internalClips is not null) return internalClips;
            var authored = prioritizedClips.collection;
            var own = Clip;
            var isListed = own is null || Array.Exists(authored, listed => listed is not null && own == listed);
            return internalClips = isListed ? authored : [.. authored, new PrioritizedAudioClip(own, 0f)];
        }
    }


    public virtual bool IsPlaying => PlayState == PlayState.Playing;

    public PlayState PlayState
    {
        get
        {
            if (CachedAudioSource.IsPlaying) return PlayState.Playing;
            return TimeSamples > 0 && TimeSamples < ClipSamples ? PlayState.Paused : PlayState.Stopped;
        }
    }

    public int TimeSamples
    {
        get => Clip is null ? -1 : CachedAudioSource.SamplePosition;
        set => SetTimeSamples(value);
    }

    /// <summary>Playback position in seconds, exact to the sample; -1 without a clip.</summary>
    public double SampleTime
    {
        get => Clip is { FrameCount: > 0 } clip ? (double)TimeSamples / clip.SampleRate : -1.0;
        set
        {
            if (Clip is { } clip) SetTimeSamples((int)Math.Round(value * clip.SampleRate, MidpointRounding.ToEven));
        }
    }

    /// <summary>Playback position in seconds, which the engine updates once per frame.</summary>
    public double CachedTime => SampleTime;


    /// <summary>Volume from 0 to 1, relative to the full volume of this source.</summary>
    public float Volume
    {
        get => CachedAudioSource.Volume / volumeFactor;
        set => CachedAudioSource.Volume = MathUtility.Clamp01(value) * volumeFactor;
    }

    public bool PlayOnAwake
    {
        get => CachedAudioSource.PlayOnCreation;
        set => CachedAudioSource.PlayOnCreation = value;
    }

    public bool Loop
    {
        get => CachedAudioSource.Loop;
        set => CachedAudioSource.Loop = value;
    }

    public bool IgnoreListenerPause
    {
        get => CachedAudioSource.IgnoreListenerPause;
        set => CachedAudioSource.IgnoreListenerPause = value;
    }

    public bool IsInRange(int index) => ClipSequence.IsInRange(index);
    public bool IsPlayingClip(AudioClip? clip) => IsPlaying && ReferenceEquals(Clip, clip);
    public bool IsPlayingClip(int index) => IsPlaying && GetClipIndex() == index;

    /// <summary>Returns the index of the current clip, or -1 if it isn't in the list.</summary>
    public int GetClipIndex() => GetClipIndex(Clip);

    /// <summary>Plays the next clip of the sequence.</summary>
    public void Play() => Play(ChooseClip());

    /// <summary>Plays a clip by its index. The sequence continues from there.</summary>
    public void Play(int index) => Play(ClipSequence.Get(index, sequence));

    /// <summary>Plays a clip from the start, unless a more important one is playing.</summary>
    public virtual void Play(PrioritizedAudioClip? clip)
    {
        if (clip is null || (IsPlaying && currentClip is not null && clip > currentClip)) return;
        StopInternal();
        currentClip = clip;
        CachedAudioSource.Clip = clip.clip.OrNull();
        if (Register(clip))
        {
            if (disconnectAudioSource) PlayOnce();
            else CachedAudioSource.Play();
            Enabled = true;
        }

        SetTimeSamples(0);
    }

    public virtual void Stop() => StopInternal();

    public override string ToString()
    {
        var source = CachedAudioSource;
        var text = source.Mute ? "Muted" : IsPlaying ? FormattableString.Invariant($"Playing: {Clip} (Volume: {source.Volume})")
            : "Stopped";
        return (IgnoreListenerPause ? "(Ignoring AudioListener) " : "") + text + (Sound.IsPaused ? " [AudioListener is paused!]" : "");
    }

    /// <summary>Called when a temporary audio source that played a single clip for this source has finished.</summary>
    internal void OneShotEnded(PlayOnceAudioSource ended)
    {
        // If a newer copy has been started since, the end of this older copy is ignored.
        if (!ReferenceEquals(oneShot, ended)) return;
        oneShot = null;
        Unregister();
    }

    internal int GetClipIndex(AudioClip? clip)
    {
        for (var i = 0; clip is not null && i < ClipSequence.Count; i++)
            if (ClipSequence[i] is { } listed && clip == listed) return i;
        return -1;
    }

    /// <summary>Registers a clip with the scene's audio manager. Returns false if a more important one is playing.</summary>
    internal bool Register(PrioritizedAudioClip clip)
    {
        Unregister();
        // A source on an inactive object stays silent, so its clip must not suppress others.
        if (!clip.clip.Exists() || !(disconnectAudioSource || CachedAudioSource.IsActiveAndEnabled)) return false;
        clip.priorityChangedCallback = priorityChanged ??= OnAudioClipPriorityChange;
        if (!DeprecatedAudioManager.RegisterPlaying(clip)) return false;
        registeredClip = clip;
        return true;
    }

    internal void StopInternal()
    {
        oneShot = null;
        Unregister();
        CachedAudioSource.Stop();
    }

    /// <summary>
    /// Sets the playback position in samples. A position outside the clip, for example from a save made with a longer clip, is logged and
    /// ignored.
    /// </summary>
    protected virtual void SetTimeSamples(int timeSamples)
    {
        if (Clip is not { } clip) return;
        try
        {
            CachedAudioSource.SamplePosition = timeSamples;
        }
        catch (ArgumentOutOfRangeException error)
        {
            this.Error("Setting {0} with clip {1} to {2} of {3}", Name, clip.Name, timeSamples, clip.FrameCount);
            this.Error(error.Message);
        }
    }

    /// <summary>Disabled while silent, to avoid updates in every frame.</summary>
    protected virtual void UpdateEnabled() => Enabled = false;

    protected override void OnReset() => cachedAudioSource = Get<AudioSource>();

    protected override void OnCreated()
    {
        if (currentVolumeIsMaxVolume) volumeFactor = Math.Max(CachedAudioSource.Volume, float.Epsilon);
        if (ignoreListenerPauseOnStart) IgnoreListenerPause = true;
    }

    protected override void OnStart()
    {
        DeprecatedAudioManager.Register(this);
        if (!PlayOnAwake) return;

        // The engine has already started the source by itself. It is stopped and played again, so that more important clips are taken into
        // account.
        if (registeredClip is null) CachedAudioSource.Stop();
        Play();
    }

    protected override void OnFrame()
    {
        if (IsPlaying) return;
        if (oneShot is null) Unregister();
        UpdateEnabled();
    }

    // Deactivating the object stops the sound. The clip is unregistered here, because there is no further update that could do this.
    protected override void OnDisabled()
    {
        if (oneShot is null) Unregister();
    }

    /// <summary>
    /// Returns the next clip of the sequence. A random sequence skips clips that another source has just started, because two identical
    /// sounds at the same time are much louder than two different ones.
    /// </summary>
    private PrioritizedAudioClip? ChooseClip()
    {
        var clip = ClipSequence.Get(sequence);
        if (sequence is not (SequenceMode.UniqueRandom or SequenceMode.Random or SequenceMode.StatelessRandom)) return clip;
        for (var tries = 1; tries < ClipSequence.Count && DeprecatedAudioManager.HasJustStarted(clip?.clip); tries++)
            clip = ClipSequence.Get((ClipSequence.IndexOf(clip) + 1) % ClipSequence.Count, sequence);
        return clip;
    }

    private void PlayOnce()
    {
        oneShot = DeprecatedAudioManager.PlayOnce(CachedAudioSource);
        if (oneShot is not null) oneShot.Sender = this;
    }

    private void OnAudioClipPriorityChange(PrioritizedAudioClip clip)
    {
        if (ReferenceEquals(clip, registeredClip)) Stop();
    }

    private void Unregister()
    {
        if (registeredClip is not { } clip) return;
        registeredClip = null;
        DeprecatedAudioManager.UnRegisterPlaying(clip);
    }
}
