/// <summary>A source that plays its clips back to back, without a gap between them, until it is stopped.</summary>
public class ControlledAudioSequence : ControlledAudioSource
{
    /// <summary>For each clip, how many seconds before its end the next one is prepared.</summary>
    public double[] bufferDurations = [];

    public override bool IsPlaying => Gapless.IsPlaying || base.IsPlaying;

    private protected GaplessPlayback Gapless => field ??= new GaplessPlayback(this, PlayNext);

    public override void Play(PrioritizedAudioClip? clip) => Gapless.Play(clip);

    public override void Stop()
    {
        Gapless.Stop();
        base.Stop();
    }

    /// <summary>Plays a clip from a time of the sound clock on, 0 for now; false when something more important is heard.</summary>
    protected virtual bool PlayNext(PrioritizedAudioClip? clip, double time) =>
        Gapless.Schedule(clip, time, GetBufferDuration(GetClipIndex(clip?.clip)));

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

    // It has to notice by itself when the next clip is due.
    protected override void UpdateEnabled()
    {
    }

    private double GetBufferDuration(int index) => index >= 0 && index < bufferDurations.Length ? bufferDurations[index] : 0.0;
}
