/// <summary>Plays its clips one after another without gaps until stopped.</summary>
public class ControlledAudioSequence : ControlledAudioSource
{
    /// <summary>For each clip, the time in seconds before its end at which the next clip is scheduled.</summary>
    public double[] bufferDurations = [];

    public override bool IsPlaying => Gapless.IsPlaying || base.IsPlaying;

    private protected GaplessPlayback Gapless => field ??= new GaplessPlayback(this, PlayNext);

    public override void Play(PrioritizedAudioClip? clip) => Gapless.Play(clip);

    public override void Stop()
    {
        Gapless.Stop();
        base.Stop();
    }

    /// <summary>Plays a clip at a time of the audio clock; 0 means now. Returns false if a more important clip is playing.</summary>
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

    // Stays enabled, because it must check in each frame whether the next clip is due.
    protected override void UpdateEnabled()
    {
    }

    private double GetBufferDuration(int index) => index >= 0 && index < bufferDurations.Length ? bufferDurations[index] : 0.0;
}
