namespace Vimbrel.Content;

/// <summary>Lowers all other sounds slightly while a voice is playing.</summary>
public sealed class StepBackForVoice : StepBack
{
    public ControlledAudioSource voice = null!;

    /// <summary>Duration of the speech in seconds. The clip can be longer, because its subtitles stay visible.</summary>
    public float seconds = float.PositiveInfinity;

    protected override bool Lasts => voice.IsPlaying && voice.CachedAudioSource.PlaybackTime < seconds;
}
