using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Fades an audio source from its initial volume to another one, and back.</summary>
public sealed class AudioSourceVolumePingable : PingableStateBehaviour
{
    /// <summary>
    /// Fade duration in seconds that only applies to the first frame of a fade away from the initial volume. All other frames use
    /// <see cref="fadeOutDuration"/>, in both directions.
    /// </summary>
    public float fadeInDuration;
    public float fadeOutDuration;

    public float normalizedTargetVolume;
    public ControlledAudioSource targetControlledAudioSource = null!;

    private float startVolume;
    private float t;
    private float targetT;

    protected override void OnStart()
    {
        base.OnStart();
        startVolume = targetControlledAudioSource.Volume;
    }

    protected override void OnFrame()
    {
        if (t == targetT || !targetControlledAudioSource.Exists()) return;
        t = MathUtility.MoveTowards(t, targetT, 1f / (t <= 0f ? fadeInDuration : fadeOutDuration), Time.Delta);
        targetControlledAudioSource.Volume = startVolume + MathUtility.Clamp01(t) * (normalizedTargetVolume - startVolume);
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) targetT = parameter.boolParameter ? 1f : 0f;
        else LogWrongTypeError(parameter);
    }

    public override void SetState(IReader reader)
    {
        var (isOn, isAtEnd, isNotZero, hasPlainVolume, isLoud) = reader.ReadFlags();
        targetT = isOn ? 1f : 0f;
        t = reader.ReadUnlessEnd(isAtEnd, isNotZero);
        targetControlledAudioSource.Volume = reader.ReadUnlessEnd(hasPlainVolume, isLoud);
    }

    public override void GetState(IWriter writer)
    {
        var volume = targetControlledAudioSource.Volume;
        writer.WriteFlags(targetT != 0f, t.IsEnd(), t != 0f, volume.IsEnd(), volume != 0f);
        writer.WriteUnlessEnd(t);
        writer.WriteUnlessEnd(volume);
    }
}
