using System;

namespace Engine;

/// <summary>Plays one clip at a time, either positioned in the world or as plain stereo.</summary>
public sealed class AudioSource : Component
{
    /// <summary>Maximum playback speed. Clips are unrecognizable beyond this factor.</summary>
    private const double MostStep = 1000.0;

    /// <summary>Minimum volume at which a source counts as audible: the sum of both channels, where 2 is full volume.</summary>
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

    /// <summary>The clip to play. Setting another clip stops playback.</summary>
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

    /// <summary>
    /// True from <see cref="Play"/> until the clip ends or is stopped, even while the sound is waiting to start, muted or paused.
    /// </summary>
    public bool IsPlaying => Leader?.IsPlaying ?? voice.IsPlaying;

    /// <summary>
    /// Another source with a clip of the same length, with which this source starts, stops and seeks in sync to the sample. Its own
    /// playback methods have no effect, but volume and other sound settings do.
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

    /// <summary>The playback position in audio frames. Throws if a position outside the clip is set.</summary>
    public int SamplePosition
    {
        get => Leader?.SamplePosition ?? voice.Position;
        set
        {
            if (Leader is not null) return;
            // Without a clip, position 0 is still valid, so that settings can be copied between sources.
            var frames = Math.Max(Clip?.FrameCount ?? 0, 1);
            if ((uint)value >= (uint)frames)
                throw new ArgumentOutOfRangeException(nameof(value), value,
                    $"The playback position must be between 0 and {frames - 1} audio frames.");
            voice.Seek(value);
        }
    }

    /// <summary>The playback position in seconds.</summary>
    public float PlaybackTime
    {
        get => Clip is { } playing ? (float)((double)SamplePosition / playing.SampleRate) : 0f;
        set => SamplePosition = (int)Math.Round(value * (double)(Clip?.SampleRate ?? Sound.Rate));
    }

    /// <summary>
    /// The time on <see cref="Sound.Clock"/> at which the clip ends. A sound that starts at this time follows without a gap. Infinite while
    /// the clip is paused or can't be heard yet.
    /// </summary>
    public double EndTime =>
        voice.IsMoving && !IsHeld && Clip is { } playing
            ? Sound.Clock + voice.FramesLeft(StepOf(playing)) / Sound.Rate : double.PositiveInfinity;

    /// <summary>
    /// Returns the time on <see cref="Sound.Clock"/> at which a position of the clip will be heard. This includes the delay until sound
    /// that is already mixed has been played. During a pause, the result assumes that playback continues now.
    /// </summary>
    public double TimeOf(double clipSeconds)
    {
        if (Leader is { } led) return led.TimeOf(clipSeconds);
        return Clip is { } playing ? voice.FrameOf(clipSeconds * playing.SampleRate, StepOf(playing)) / Sound.Rate
            : double.PositiveInfinity;
    }

    /// <summary>Volume, 0 to 1.</summary>
    public float Volume
    {
        get => volume;
        set => volume = float.IsFinite(value) ? Math.Clamp(value, 0f, 1f) : volume;
    }

    /// <summary>Factor for playback speed and pitch; 1 plays the clip unchanged.</summary>
    public float Pitch
    {
        get => pitch;
        set => pitch = float.IsFinite(value) ? Math.Max(value, 0f) : pitch;
    }

    /// <summary>Stereo position, from -1 (left) to 1 (right).</summary>
    public float Pan
    {
        get => pan;
        set => pan = float.IsFinite(value) ? Math.Clamp(value, -1f, 1f) : pan;
    }

    /// <summary>Blends between stereo with <see cref="Pan"/> (0) and a sound at the object's position in the world (1).</summary>
    public float SpatialBlend
    {
        get => spatialBlend;
        set => spatialBlend = float.IsFinite(value) ? Math.Clamp(value, 0f, 1f) : spatialBlend;
    }

    /// <summary>Distance in metres up to which the sound has full volume.</summary>
    public float MinDistance
    {
        get => minDistance;
        set => minDistance = float.IsFinite(value) ? Math.Max(value, 0f) : minDistance;
    }

    /// <summary>Distance in metres from which on the sound is silent.</summary>
    public float MaxDistance
    {
        get => maxDistance;
        set => maxDistance = float.IsFinite(value) ? Math.Max(value, 0f) : maxDistance;
    }

    [field: Serialized] public AudioRolloff Rolloff { get; set; }
    [field: Serialized] public bool Loop { get; set; }
    [field: Serialized] public bool Mute { get; set; }

    /// <summary>Whether the clip plays whenever the source is activated.</summary>
    [field: Serialized] public bool PlayOnCreation { get; set; }

    /// <summary>Whether the source continues to play while all other sounds are paused.</summary>
    [field: Serialized] public bool IgnoreListenerPause { get; set; }

    /// <summary>The mixer group through which the source plays; null plays directly to the output.</summary>
    [field: Serialized] public MixerGroup? Group { get; set; }

    // The following settings are saved and copied, but have no effect on the sound.
    [field: Serialized] public bool BypassEffects { get; set; }
    [field: Serialized] public bool BypassListenerEffects { get; set; }
    [field: Serialized] public bool BypassReverbZones { get; set; }
    [field: Serialized] public bool IgnoreListenerVolume { get; set; }
    [field: Serialized] public float DopplerLevel { get; set; } = 1f;
    [field: Serialized] public float ReverbZoneMix { get; set; } = 1f;
    [field: Serialized] public float Spread { get; set; }
    [field: Serialized] public int Priority { get; set; } = 128;
    [field: Serialized] public AudioVelocityUpdate VelocityUpdate { get; set; }

    /// <summary>Plays the clip from the beginning. If it is already playing, it restarts.</summary>
    public void Play() => Start(0);

    /// <summary>
    /// Starts the clip at the given time on <see cref="Sound.Clock"/>, exact to the sample. A time in the past starts it immediately.
    /// </summary>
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

    /// <summary>Whether this source's own voice is playing, even if started by its leader.</summary>
    internal bool IsSounding => voice.IsPlaying;

    /// <summary>Whether the sound has started and is loud enough to be audible.</summary>
    internal bool IsHeard => !IsGone && voice.IsPlaying && voice.Position > 0 && !Mute && Loudness() is var (left, right)
        && left + right > LeastHeard;

    /// <summary>Starts or stops this source to match its leader. Called at the end of each frame.</summary>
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

    /// <summary>
    /// Calculates the settings with which the mixer plays this source, such as the volume of both channels. Called at the end of each
    /// frame.
    /// </summary>
    internal void PrepareHandOver()
    {
        // The source may have been destroyed in this frame, together with its scene.
        if (IsGone || Clip is not { } playing) return;
        var (left, right) = Mute ? default : Loudness();
        voice.Settings = new VoiceSettings(left, right, StepOf(playing), Loop, IgnoreListenerPause, Group?.Level, filters.Of(Object),
            Leader?.voice.Mixed);
    }

    /// <summary>Whether a pause has been requested for this source. Sound that was already mixed is still heard for a moment.</summary>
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
