using Engine;

/// <summary>Detects whether a character is talking, by the audio sources that play the character's lines.</summary>
public class TalkingAnimator : Component
{
    private readonly ControlledAudioSource?[] playingAudioSources = new ControlledAudioSource?[8];

    protected bool isTalking;

    /// <summary>Registers a source that starts to play a line. Ignored while eight others are playing.</summary>
    public void RegisterPlaying(ControlledAudioSource source)
    {
        for (var i = 0; i < playingAudioSources.Length; i++)
        {
            if (playingAudioSources[i].Exists()) continue;
            playingAudioSources[i] = source;
            return;
        }
    }

    protected override void OnFrame()
    {
        isTalking = false;
        for (var i = 0; i < playingAudioSources.Length; i++)
        {
            if (playingAudioSources[i].OrNull()?.IsPlaying == true) isTalking = true;
            else playingAudioSources[i] = null;
        }
    }
}
