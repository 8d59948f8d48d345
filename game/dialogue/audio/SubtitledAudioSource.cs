/// <summary>An audio source for voices or music whose clips have subtitles and timed events, and can animate the speaker's mouth.</summary>
public class SubtitledAudioSource : ControlledAudioSource
{
    public ActorOwner actorOwner;

    /// <summary>Priority of the subtitles when there isn't room for all. The lowest value wins.</summary>
    public float priority;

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

    // If the clip continues at another position, for example after loading a save, the events in between are skipped.
    protected override void SetTimeSamples(int timeSamples)
    {
        base.SetTimeSamples(timeSamples);
        DialogueManager.SkipTo(this, CachedTime);
    }

    /// <summary>Restarts the subtitles and timed events for the current clip.</summary>
    protected void RestartSubtitle()
    {
        DialogueManager.StopSubtitle(this);
        DialogueManager.PlaySubtitle(this);
    }
}
