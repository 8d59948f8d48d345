/// <summary>Plays voice or music clips one after another without a gap. Each clip has its own subtitles and timed events.</summary>
public sealed class SubtitledAudioSequence : SubtitledAudioSource
{
    /// <summary>For each clip, the number of seconds before its end at which the next one is prepared.</summary>
    public double[] bufferDurations = [];

    public override bool IsPlaying => Gapless.IsPlaying || base.IsPlaying;

    private GaplessPlayback Gapless => field ??= new GaplessPlayback(this, PlayNext, RestartSubtitle);

    public override void Play(PrioritizedAudioClip? clip) => Gapless.Play(clip);

    public override void Stop()
    {
        Gapless.Stop();
        base.Stop();
    }

    protected override void OnCreated()
    {
        Gapless.RefuseOneShots();
        base.OnCreated();
        Gapless.CreateCopyAudioSource();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        Gapless.Advance();
    }

    // Stays enabled to check in every frame whether the next clip is due.
    protected override void UpdateEnabled()
    {
    }

    private bool PlayNext(PrioritizedAudioClip? clip, double time) =>
        Gapless.Schedule(clip, time, GetBufferDuration(GetClipIndex(clip?.clip)));
    private double GetBufferDuration(int index) => index >= 0 && index < bufferDurations.Length ? bufferDurations[index] : 0.0;
}
