using System;
using Engine;
using QuenbyCore;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// The way in which the game plays its sounds: one of several clips at a time, and only while nothing more important is
/// heard, neither from this source nor in its scene. Sleeps while it is silent.
/// </summary>
public partial class ControlledAudioSource : Component, IIdentifiable
{
    public PrioritizedAudioClipCollection prioritizedClips = new();

    /// <summary>How the next clip is chosen.</summary>
    public SequenceMode sequence;

    /// <summary>Every play is a copy of its own that rings to its end, whatever becomes of this source.</summary>
    public bool disconnectAudioSource;

    /// <summary>The volume at which the source was set up is its full one.</summary>
    public bool currentVolumeIsMaxVolume;

    public bool ignoreListenerPauseOnStart;

    [Serialized] private short identifier;
    [Serialized] private AudioSource? cachedAudioSource;

    private PrioritizedAudioClip?[]? internalClips;
    private Sequence<PrioritizedAudioClip?>? clipSequence;
    private PrioritizedAudioClip? currentClip;
    private float volumeFactor = 1f;

    // What the scene's play gate counts as heard from here, and the copy that plays it if it is not the own source.
    private PrioritizedAudioClip? registeredClip;
    private PlayOnceAudioSource? oneShot;
    private Action<PrioritizedAudioClip>? priorityChanged;

    public virtual short Identifier
    {
        get => identifier;
        set => identifier = value;
    }

    /// <summary>The engine's source that is heard; the one on this object unless another was set.</summary>
    public AudioSource CachedAudioSource
    {
        get => cachedAudioSource ??= Get<AudioSource>() ?? Object.Add<AudioSource>();
        set => cachedAudioSource = value;
    }

    // The clips.

    public AudioClip? this[int index] => InternalClips[index]?.clip;
    public AudioClip? Clip => CachedAudioSource.Clip;
    public int ClipCount => InternalClips.Length;
    public int ClipsLength => ClipSequence.Count;
    public float ClipLength => Clip?.Length ?? 0f;
    public string? ClipName => Clip?.Name;
    public int ClipSamples => Clip?.FrameCount ?? -1;

    internal Sequence<PrioritizedAudioClip?> ClipSequence => clipSequence ??= new Sequence<PrioritizedAudioClip?>(InternalClips, sequence);

    /// <summary>The authored clips, and the source's own when it is not among them.</summary>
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

    // The moment.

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

    /// <summary>Seconds, exact to the sample; -1 without a clip.</summary>
    public double SampleTime
    {
        get => Clip is { FrameCount: > 0 } clip ? (double)TimeSamples / clip.SampleRate : -1.0;
        set
        {
            if (Clip is { } clip) SetTimeSamples((int)Math.Round(value * clip.SampleRate, MidpointRounding.ToEven));
        }
    }

    /// <summary>The same for everyone who asks in one frame: the engine's positions stand still so long.</summary>
    public double CachedTime => SampleTime;

    // The source.

    /// <summary>0 to the full volume.</summary>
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

    /// <summary>Which of the clips the source holds, or -1.</summary>
    public int GetClipIndex() => GetClipIndex(Clip);

    /// <summary>Plays the next clip.</summary>
    public void Play() => Play(ClipSequence.Get(sequence));

    /// <summary>Plays a certain clip and goes on from there.</summary>
    public void Play(int index) => Play(ClipSequence.Get(index, sequence));

    /// <summary>Plays a clip from its beginning, unless a more important one is heard.</summary>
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

    /// <summary>The copy that played for this source has ended.</summary>
    internal void OneShotEnded(PlayOnceAudioSource ended)
    {
        // An earlier copy may ring on while the gate counts a later one.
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

    /// <summary>Asks the scene's play gate, which from then on counts the clip as heard.</summary>
    internal bool Register(PrioritizedAudioClip clip)
    {
        Unregister();
        // What stays silent on an inactive object must not silence others.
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

    /// <summary>A position outside the clip, as from a save that knew a longer one, changes nothing.</summary>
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

    /// <summary>Silent sources take no part in the frame.</summary>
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

        // The engine has begun by itself, and asked nobody.
        if (registeredClip is null) CachedAudioSource.Stop();
        Play();
    }

    protected override void OnFrame()
    {
        if (IsPlaying) return;
        if (oneShot is null) Unregister();
        UpdateEnabled();
    }

    // With its object it falls silent, and nobody would notice the end.
    protected override void OnDisabled()
    {
        if (oneShot is null) Unregister();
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
