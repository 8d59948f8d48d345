/// <summary>
/// An audio source for voices or music whose clips have subtitles and timed events. It can also animate the mouth of the speaker.
/// </summary>
public class SubtitledAudioSource : ControlledAudioSource
{
    public ActorOwner actorOwner;

    /// <summary>Priority of the subtitles when there isn't room for all of them. The lowest value wins.</summary>
    public float priority;

    /// <summary>The speaker of a voice.</summary>
    public enum ActorOwner
    {
        Default = 0,
        Player = 1,
        Companion = 2,
    }

    public TalkingAnimator? TalkAnimator => actorOwner switch
    {
        ActorOwner.Player => PlayerManager.Talk,
        ActorOwner.Companion => CompanionManager.Talk,
        _ => null,
    };

    public override void Play(PrioritizedAudioClip? clip)
    {
        DialogueManager.StopSubtitle(this);
        base.Play(clip);
        if (Clip is not null) DialogueManager.PlaySubtitle(this);
        TalkAnimator?.RegisterPlaying(this);
    }

    protected override void OnStart()
    {
        base.OnStart();
        DialogueManager.Register(this);
    }

    // If the clip continues at another position, for example after a save has been loaded, the events in between are skipped.
    protected override void SetTimeSamples(int timeSamples)
    {
        base.SetTimeSamples(timeSamples);
        DialogueManager.SkipTo(this, CachedTime);
    }

    /// <summary>Restarts the subtitles and timed events for the clip that the source is playing now.</summary>
    protected void RestartSubtitle()
    {
        DialogueManager.StopSubtitle(this);
        DialogueManager.PlaySubtitle(this);
    }
}
