namespace Engine;

/// <summary>The state of a playing clip on the mixing thread, with recent positions for the main thread.</summary>
internal sealed class MixedVoice
{
    /// <summary>Number of stored position reports. Must exceed the number of blocks by which a slow device can lag behind.</summary>
    private const int Memory = 32;

    // Accessed only while the mixer's lock is held.
    private readonly VoiceReport[] reports = new VoiceReport[Memory];
    private int lastReport;

    // Fields for the mixing thread only.
    public Playback Playback;
    public VoiceSettings Settings;
    public long StartFrame;
    public int Number;
    public bool IsActive;
    public bool IsWaiting;

    /// <summary>Whether playback is held because the sound is paused.</summary>
    public bool IsHeld;

    /// <summary>Whether the main thread can extrapolate the position from the last report, so that no new one is needed.</summary>
    public bool IsForeseen;

    /// <summary>Whether the voice is silent, so that only its position has to advance.</summary>
    public bool IsQuiet;

    /// <summary>The left and right volume at the end of the previously mixed block.</summary>
    public Vector2 Volume;

    // Read by voices in sync with this one: the block in which it was last mixed, its clip position at that time, and the part of the block
    // that was filled.
    public long HeardBlock = -1;
    public double HeardPosition;
    public int HeardOffset;
    public int HeardFrames;

    /// <summary>The report for the main thread, stored after the current block.</summary>
    public VoiceReport News;

    /// <summary>The latest report, about sound that may not have been heard yet.</summary>
    public VoiceReport LastReport => reports[lastReport];

    public VoiceReport ReportFrom(long frame, bool isMoving) =>
        new(frame, Number, true, Playback.Position, isMoving ? Playback.Step : 0.0, isMoving && Playback.Loop ? Playback.Frames : 0);

    public void KeepNews()
    {
        if (++lastReport == Memory) lastReport = 0;
        reports[lastReport] = News;
    }

    /// <summary>Returns the latest report that describes the given audio frame or an earlier one.</summary>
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
