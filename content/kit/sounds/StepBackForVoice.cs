namespace Vimbrel.Content;

/// <summary>Lowers all other sounds slightly while a voice is playing.</summary>
public sealed class StepBackForVoice : StepBack
{
    public ControlledAudioSource voice = null!;

    /// <summary>
    /// Number of seconds during which the clip contains speech. The clip can be longer, so that its subtitles stay visible.
    /// </summary>
    public float seconds = float.PositiveInfinity;

    protected override bool Lasts => voice.IsPlaying && voice.CachedAudioSource.PlaybackTime < seconds;
}
