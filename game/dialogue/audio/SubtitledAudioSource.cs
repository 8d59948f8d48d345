/// <summary>A voice or a piece of music whose clips have subtitles and beats, and perhaps a mouth that moves.</summary>
public class SubtitledAudioSource : ControlledAudioSource
{
    public ActorOwner actorOwner;

    /// <summary>Whose subtitles are shown when there is not room for all; the lower value wins.</summary>
    public float priority;

    /// <summary>Who speaks.</summary>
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

    // Whoever is put to another place, as by a load, has heard nothing on the way.
    protected override void SetTimeSamples(int timeSamples)
    {
        base.SetTimeSamples(timeSamples);
        DialogueManager.SkipTo(this, CachedTime);
    }

    /// <summary>Subtitles and beats follow the clip that the source holds now, from its beginning.</summary>
    protected void RestartSubtitle()
    {
        DialogueManager.StopSubtitle(this);
        DialogueManager.PlaySubtitle(this);
    }
}
