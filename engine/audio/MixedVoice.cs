namespace Engine;

/// <summary>One sounding clip on the mixing thread, with a short memory of where it was for the main thread.</summary>
internal sealed class MixedVoice
{
    /// <summary>More than the blocks by which a slow device lies behind.</summary>
    private const int Memory = 32;

    // Written and read under the mixer's lock.
    private readonly VoiceReport[] reports = new VoiceReport[Memory];
    private int lastReport;

    // Only for the mixing thread.
    public Playback Playback;
    public VoiceSettings Settings;
    public long StartFrame;
    public int Number;
    public bool IsActive;
    public bool IsWaiting;

    /// <summary>Stands still while the output is paused.</summary>
    public bool IsHeld;

    /// <summary>The main thread can work out by itself where the voice is.</summary>
    public bool IsForeseen;

    /// <summary>Silent by itself, so that only its place moves on.</summary>
    public bool IsQuiet;

    /// <summary>The volumes at the end of the last block.</summary>
    public Vector2 Volume;

    // For those who follow: from which place in the clip how much of the present block was filled, and from where on.
    public long HeardBlock = -1;
    public double HeardPosition;
    public int HeardOffset;
    public int HeardFrames;

    /// <summary>What the main thread will be told after this block.</summary>
    public VoiceReport News;

    /// <summary>Of what is mixed already, though perhaps not heard yet.</summary>
    public VoiceReport LastReport => reports[lastReport];

    public VoiceReport ReportFrom(long frame, bool isMoving) =>
        new(frame, Number, true, Playback.Position, isMoving ? Playback.Step : 0.0, isMoving && Playback.Loop ? Playback.Frames : 0);

    public void KeepNews()
    {
        if (++lastReport == Memory) lastReport = 0;
        reports[lastReport] = News;
    }

    /// <summary>The newest report that is not younger than the frame.</summary>
    public VoiceReport ReportAt(long frame)
    {
        for (var back = 0; back < Memory; back++)
        {
            ref var report = ref reports[(lastReport - back + Memory) % Memory];
            if (report.Frame <= frame) return report;
        }

        return default;
    }
}
