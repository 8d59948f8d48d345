using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Plays, stops and fades an audio source when pinged.</summary>
public sealed class AudioSourcePingable : PingableStateBehaviour
{
    /// <summary>If null, the audio source on this object is used.</summary>
    public ControlledAudioSource? controlledAudioSource;

    public float fadeInDuration;
    public float fadeOutDuration;

    public bool instantStop;

    /// <summary>Whether saves contain what the audio source is playing.</summary>
    public bool saveAudioState;

    /// <summary>Whether pings can start and stop the source.</summary>
    public bool isActive = true;

    private float targetT;

    /// <summary>Whether another component on this object controls the source's volume.</summary>
    private bool dontControlVolume;

    public bool HasFadeDuration => fadeInDuration > 0f || fadeOutDuration > 0f;
    public bool IsFading => HasFadeDuration && targetT != T;

    public float T
    {
        get => Source?.Volume ?? 0f;
        set
        {
            if (Source is { } source) source.Volume = value;
        }
    }

    private ControlledAudioSource? Source => controlledAudioSource.OrNull();

    public void SetPlaying(bool play)
    {
        if (!isActive) return;
        if (!play)
        {
            Source?.Stop();
            return;
        }

        targetT = 1f;
        if (!dontControlVolume)
        {
            T = 0f;
            Fade();
        }

        Source?.Play();
        Enabled = true;
    }

    public void SetPlaying(int clip)
    {
        if (isActive) Source?.Play(clip);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        controlledAudioSource ??= Get<ControlledAudioSource>();
        dontControlVolume = Get<AudioSourceVolumePingable>() is not null || Get<AudioSourceVolumeInterpolatee>() is not null
            || Get<Fake3DAudioListener>() is not null;
    }

    protected override void OnStart()
    {
        base.OnStart();
        targetT = T;
    }

    protected override void OnFrame()
    {
        if (dontControlVolume || T == targetT) Enabled = false;
        else Fade();
    }

    private void Fade()
    {
        T = MathUtility.MoveTowards(T, targetT, 1f / (targetT > T ? fadeInDuration : fadeOutDuration), Time.Delta);
        if (T == 0f && targetT == 0f) SetPlaying(false);
    }

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.None or PingParameterType.Bool or PingParameterType.Int or PingParameterType.BoolExtra1;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.None:
            case PingParameterType.Bool when parameter.boolParameter:
                SetPlaying(true);
                break;
            case PingParameterType.Bool when HasFadeDuration && !instantStop && !dontControlVolume:
                targetT = 0f;
                Enabled = true;
                // A source that is already silent must be stopped at once, because no fade-out would stop it later. Otherwise, it would be
                // heard after a save has been loaded.
                if (T == 0f) SetPlaying(false);
                break;
            case PingParameterType.Bool:
                SetPlaying(false);
                break;
            case PingParameterType.Int:
                SetPlaying(parameter.intParameter);
                targetT = 1f;
                Enabled = true;
                break;
            case PingParameterType.BoolExtra1:
                isActive = parameter.boolParameterExtra1;
                break;
            default:
                LogWrongTypeError(parameter);
                break;
        }
    }

    public override void SetState(IReader reader)
    {
        (var isLoud, isActive, var isFading) = reader.ReadFlags();
        targetT = isLoud ? 1f : 0f;

        // Older saves don't contain the state of the source.
        if (saveAudioState && reader.HasMore()) Source?.SetState(reader);
        // Otherwise a faded-out source would continue to play silently.
        if (!isLoud && HasFadeDuration && !dontControlVolume && (!isFading || T == 0f)) Source?.Stop();
        Enabled = isFading || (isLoud && T == 0f);
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteFlags(targetT > 0f, isActive, Enabled);
        if (saveAudioState) Source?.GetState(writer);
    }
}
