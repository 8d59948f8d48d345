using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Plays, stops and fades the voice or music on this object when pinged.</summary>
public sealed class SubtitledAudioSourcePingable : PingableStateBehaviour
{
    public float fadeInDuration;
    public float fadeOutDuration;

    /// <summary>Whether the audio source already plays when the level starts, with the volume that is set on the source.</summary>
    public bool playOnAwake;

    private SubtitledAudioSource cachedAudioSource = null!;
    private float t;
    private float targetT;

    /// <summary>Whether another component on this object controls the source's volume.</summary>
    private bool dontControlVolume;

    public void SetPlaying(bool play)
    {
        if (play) cachedAudioSource.Play();
        else cachedAudioSource.Stop();
    }

    public void SetPlaying(int clip) => cachedAudioSource.Play(clip);

    protected override void OnCreated()
    {
        base.OnCreated();
        cachedAudioSource = Get<SubtitledAudioSource>() ?? Object.Add<SubtitledAudioSource>();
        dontControlVolume = Get<AudioSourceVolumePingable>() is not null || Get<AudioSourceVolumeInterpolatee>() is not null;
    }

    protected override void OnStart()
    {
        base.OnStart();
        t = targetT = playOnAwake ? cachedAudioSource.Volume : 0f;
    }

    protected override void OnFrame()
    {
        if (dontControlVolume || (t == targetT && cachedAudioSource.Volume == t)) return;
        t = MathUtility.MoveTowards(t, targetT, 1f / (t > targetT ? fadeOutDuration : fadeInDuration), Time.Delta);
        cachedAudioSource.Volume = t;
        if (t == 0f && targetT == 0f) cachedAudioSource.Stop();
    }

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.None or PingParameterType.Bool or PingParameterType.Int;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (!Accepts(parameter.parameterType))
        {
            LogWrongTypeError(parameter);
            return;
        }

        var stops = parameter is { parameterType: PingParameterType.Bool, boolParameter: false };
        targetT = stops ? 0f : 1f;
        if (parameter.parameterType == PingParameterType.Int) SetPlaying(parameter.intParameter);
        // A source that fades out is stopped as soon as it is silent.
        else if (!stops || fadeOutDuration <= 0f || dontControlVolume) SetPlaying(!stops);
    }

    public override void SetState(IReader reader)
    {
        var (isOn, isAtEnd, isNotZero) = reader.ReadFlags();
        targetT = isOn ? 1f : 0f;
        t = reader.ReadUnlessEnd(isAtEnd, isNotZero);
        cachedAudioSource.SetState(reader);
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteFlags(targetT != 0f, t.IsEnd(), t != 0f);
        writer.WriteUnlessEnd(t);
        cachedAudioSource.GetState(writer);
    }
}
