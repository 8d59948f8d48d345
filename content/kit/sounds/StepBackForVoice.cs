namespace Vimbrel.Content;

/// <summary>While a voice is heard, everything else is a little softer.</summary>
public sealed class StepBackForVoice : StepBack
{
    public ControlledAudioSource voice = null!;

    protected override bool Lasts => voice.IsPlaying;
}
