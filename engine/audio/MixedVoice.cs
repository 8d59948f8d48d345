namespace Engine;

/// <summary>The mixing thread's state of a playing clip. Also stores the clip's recent positions, which the main thread reads.</summary>
internal sealed class MixedVoice
{
    /// <summary>
    /// Number of stored position reports. Must be greater than the number of mixed audio blocks that a slow device hasn't played yet.
    /// </summary>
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

    // Voices that play in sync with this voice read the following values: the block in which this voice was last mixed, its position in the
    // clip at that time, and the part of the block that was filled.
    public long HeardBlock = -1;
    public double HeardPosition;
    public int HeardOffset;
    public int HeardFrames;

    /// <summary>The newest report for the main thread. Added to the stored reports after the current block.</summary>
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

    /// <summary>Returns the latest report on this voice that isn't newer than the given audio frame.</summary>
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
