namespace Engine;

/// <summary>One sounding clip on the mixing thread, with a short memory of where it was for the main thread.</summary>
internal sealed class MixedVoice
{
    /// <summary>Blocks that a slow device may lie behind; a third of a second.</summary>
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
    public bool IsFrozen;

    /// <summary>The volumes at the end of the last block.</summary>
    public Vector2 Volume;

    /// <summary>What the present block will report.</summary>
    public VoiceReport Report;

    public void KeepReport()
    {
        if (++lastReport == Memory) lastReport = 0;
        reports[lastReport] = Report;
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
