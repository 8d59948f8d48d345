using System;

namespace Engine;

/// <summary>Plays one clip at a time, in the world or plainly in stereo.</summary>
public sealed class AudioSource : Component
{
    /// <summary>Nothing recognisable is left of a clip that runs so many times too fast.</summary>
    private const double MostStep = 1000.0;

    /// <summary>Of both ears together, where 2 is full volume.</summary>
    private const float LeastHeard = 0.06f;

    private readonly Voice voice = new();
    private readonly AudioFilters filters = new();
    [Serialized] private AudioClip? clip;
    [Serialized] private float volume = 1f;
    [Serialized] private float pitch = 1f;
    [Serialized] private float pan;
    [Serialized] private float spatialBlend;
    [Serialized] private float minDistance = 1f;
    [Serialized] private float maxDistance = 500f;
    [Serialized] private AudioSource? leader;

    /// <summary>What is played; setting another clip stops.</summary>
    public AudioClip? Clip
    {
        get => clip.OrNull();
        set
        {
            if (ReferenceEquals(value, clip)) return;
            Stop();
            clip = value;
        }
    }

    /// <summary>True from the call of <see cref="Play"/> until the end or <see cref="Stop"/>, also while waiting, muted
    /// or paused with the listener.</summary>
    public bool IsPlaying => Leader?.IsPlaying ?? voice.IsPlaying;

    /// <summary>
    /// Another source whose clip has the same length: this one starts, stops and jumps with it, and is always at the same place to the
    /// sample. As long as it has a leader, it obeys nobody else; only how it sounds is its own.
    /// </summary>
    public AudioSource? Leader
    {
        get => leader.OrNull();
        set
        {
            Stop();
            leader = value;
            Sound.Follows(this, value is not null && IsActiveAndEnabled);
        }
    }

    /// <summary>The frame of the clip that is heard. Setting one outside the clip throws and changes nothing.</summary>
    public int SamplePosition
    {
        get => Leader?.SamplePosition ?? voice.Position;
        set
        {
            if (Leader is not null) return;
            // Without a clip there is still a beginning, so that settings can be copied from one source to another.
            var frames = Math.Max(Clip?.FrameCount ?? 0, 1);
            if ((uint)value >= (uint)frames) throw new ArgumentOutOfRangeException(nameof(value), value, $"The clip has {frames} frames.");
            voice.Seek(value);
        }
    }

    /// <summary>The same in seconds.</summary>
    public float PlaybackTime
    {
        get => Clip is { } playing ? (float)((double)SamplePosition / playing.SampleRate) : 0f;
        set => SamplePosition = (int)Math.Round(value * (double)(Clip?.SampleRate ?? Sound.Rate));
    }

    /// <summary>
    /// When the clip will have been heard to its end, on <see cref="Sound.Clock"/>: what starts then follows without a gap.
    /// Endless as long as the clip stands still or is not heard yet.
    /// </summary>
    public double EndTime =>
        voice.IsMoving && !IsHeld && Clip is { } playing
            ? Sound.Clock + voice.FramesLeft(StepOf(playing)) / Sound.Rate : double.PositiveInfinity;

    /// <summary>
    /// When a place of the clip will be heard, on <see cref="Sound.Clock"/>. It knows of a start that is mixed but not heard yet; in a
    /// pause it answers as if the sound went on now.
    /// </summary>
    public double TimeOf(double clipSeconds)
    {
        if (Leader is { } led) return led.TimeOf(clipSeconds);
        return Clip is { } playing ? voice.FrameOf(clipSeconds * playing.SampleRate, StepOf(playing)) / Sound.Rate
            : double.PositiveInfinity;
    }

    /// <summary>0 to 1.</summary>
    public float Volume
    {
        get => volume;
        set => volume = float.IsFinite(value) ? Math.Clamp(value, 0f, 1f) : volume;
    }

    /// <summary>Speed and height of the sound; 1 is the clip as it is.</summary>
    public float Pitch
    {
        get => pitch;
        set => pitch = float.IsFinite(value) ? Math.Max(value, 0f) : pitch;
    }

    /// <summary>-1 left to 1 right.</summary>
    public float Pan
    {
        get => pan;
        set => pan = float.IsFinite(value) ? Math.Clamp(value, -1f, 1f) : pan;
    }

    /// <summary>0 plain stereo with <see cref="Pan"/>, 1 heard from its place in the world.</summary>
    public float SpatialBlend
    {
        get => spatialBlend;
        set => spatialBlend = float.IsFinite(value) ? Math.Clamp(value, 0f, 1f) : spatialBlend;
    }

    /// <summary>Full volume up to here.</summary>
    public float MinDistance
    {
        get => minDistance;
        set => minDistance = float.IsFinite(value) ? Math.Max(value, 0f) : minDistance;
    }

    /// <summary>Silent from here on.</summary>
    public float MaxDistance
    {
        get => maxDistance;
        set => maxDistance = float.IsFinite(value) ? Math.Max(value, 0f) : maxDistance;
    }

    [field: Serialized] public AudioRolloff Rolloff { get; set; }
    [field: Serialized] public bool Loop { get; set; }
    [field: Serialized] public bool Mute { get; set; }

    /// <summary>Plays at each activation.</summary>
    [field: Serialized] public bool PlayOnCreation { get; set; }

    /// <summary>Plays on while the output is paused.</summary>
    [field: Serialized] public bool IgnoreListenerPause { get; set; }

    /// <summary>The mixer's group that it plays through; nothing goes straight to the output.</summary>
    [field: Serialized] public MixerGroup? Group { get; set; }

    // Stored and copied, without effect on the sound.
    [field: Serialized] public bool BypassEffects { get; set; }
    [field: Serialized] public bool BypassListenerEffects { get; set; }
    [field: Serialized] public bool BypassReverbZones { get; set; }
    [field: Serialized] public bool IgnoreListenerVolume { get; set; }
    [field: Serialized] public float DopplerLevel { get; set; } = 1f;
    [field: Serialized] public float ReverbZoneMix { get; set; } = 1f;
    [field: Serialized] public float Spread { get; set; }
    [field: Serialized] public int Priority { get; set; } = 128;
    [field: Serialized] public AudioVelocityUpdate VelocityUpdate { get; set; }

    /// <summary>Plays from the clip's beginning; a playing source starts over.</summary>
    public void Play() => Start(0);

    /// <summary>Starts at a time of <see cref="Sound.Clock"/>, exact to the frame; a past time means now.</summary>
    public void PlayAt(double clock) => Start(Sound.FrameAt(clock));

    public void Stop()
    {
        if (Leader is null) voice.Stop();
    }

    protected internal override void OnEnabled()
    {
        if (Leader is not null) Sound.Follows(this, true);
        else if (PlayOnCreation) Play();
    }

    protected internal override void OnDisabled()
    {
        Sound.Follows(this, false);
        voice.Stop();
    }

    /// <summary>Its own voice sounds, whoever has started it.</summary>
    internal bool IsSounding => voice.IsPlaying;

    /// <summary>It has begun, and is not too far away.</summary>
    internal bool IsHeard => !IsGone && voice.IsPlaying && voice.Position > 0 && !Mute && Loudness() is var (left, right)
        && left + right > LeastHeard;

    /// <summary>The frame's end: starts and stops as the leader has been told to.</summary>
    internal void FollowLeader()
    {
        if (Leader is not { voice: { IsPlaying: true } led } || Clip is not { } own)
        {
            voice.Stop();
            return;
        }

        if (!voice.IsPlaying || !ReferenceEquals(voice.Clip, own))
        {
            voice.Start(own);
            Sound.Sounds(this);
        }

        if (led.HasOrder) own.Open(Math.Min(led.Position, Math.Max(own.FrameCount - 1, 0)));
    }

    /// <summary>The frame's end: works out how loud it is in each ear.</summary>
    internal void PrepareHandOver()
    {
        // It may have sounded until its scene ended in this very frame.
        if (IsGone || Clip is not { } playing) return;
        var (left, right) = Mute ? default : Loudness();
        voice.Settings = new VoiceSettings(left, right, StepOf(playing), Loop, IgnoreListenerPause, Group?.Level, filters.Of(Object),
            Leader?.voice.Mixed);
    }

    /// <summary>The pause has been asked for, though for a moment what was mixed already rings on.</summary>
    private bool IsHeld => Sound.IsPaused && !IgnoreListenerPause;

    private double StepOf(AudioClip playing) => Math.Min((double)playing.SampleRate / Sound.Rate * pitch, MostStep);

    private void Start(long frame)
    {
        if (Clip is not { } next || !IsActiveAndEnabled || Leader is not null) return;
        voice.Start(next, frame);
        Sound.Sounds(this);
    }

    private (float Left, float Right) Loudness()
    {
        var (left, right) = Balance(pan);
        if (spatialBlend > 0f)
        {
            var toSource = AudioListener.FromEars(Transform.Position);
            var distance = toSource.Length;
            var (leftEar, rightEar) = Balance(distance > 1e-4f ? toSource.x / distance : 0f);
            var near = Nearness(distance);
            left += (leftEar * near - left) * spatialBlend;
            right += (rightEar * near - right) * spatialBlend;
        }

        return (left * volume, right * volume);
    }

    private float Nearness(float distance)
    {
        if (!(distance < maxDistance)) return 0f;
        if (distance <= minDistance) return 1f;
        if (Rolloff == AudioRolloff.Linear) return (maxDistance - distance) / (maxDistance - minDistance);
        var atMaximum = minDistance / maxDistance;
        return (minDistance / distance - atMaximum) / (1f - atMaximum);
    }

    private static (float Left, float Right) Balance(float pan) => (Math.Min(1f, 1f - pan), Math.Min(1f, 1f + pan));
}
