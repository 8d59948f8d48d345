namespace Vimbrel.Content;

/// <summary>While a voice is heard, everything else is a little softer.</summary>
public sealed class StepBackForVoice : StepBack
{
    public ControlledAudioSource voice = null!;

    /// <summary>So long it speaks; its clip may go on, as one reads longer.</summary>
    public float seconds = float.PositiveInfinity;

    protected override bool Lasts => voice.IsPlaying && voice.CachedAudioSource.PlaybackTime < seconds;
}
