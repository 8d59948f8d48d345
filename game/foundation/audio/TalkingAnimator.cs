using Engine;

/// <summary>Knows whether a character is talking: whether one of the sources that play its lines is heard.</summary>
public class TalkingAnimator : Component
{
    private readonly ControlledAudioSource?[] playingAudioSources = new ControlledAudioSource?[8];

    protected bool isTalking;

    /// <summary>A source begins to play a line. Beyond eight at once nobody counts.</summary>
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
