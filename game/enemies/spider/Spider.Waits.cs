using System;
using Engine;

/// <summary>Two clocks: game time for plain waits, the music's for those that end on a beat.</summary>
public sealed partial class Spider
{
    /// <summary>What counts as a beat, in the order in which it is asked for.</summary>
    public DialogueEvent[] beatEvents =
    [
        DialogueEvent.SpiderlingEvent, DialogueEvent.SpiderlingEventHalfTime, DialogueEvent.SpiderQueenEvent,
        DialogueEvent.SpiderQueenEventSpecial,
        DialogueEvent.ClockworkChorusEvent, DialogueEvent.TentacleBeat, DialogueEvent.PathwayLightning,
    ];

    /// <summary>How long it waits at least before the leap and before each hop, and how far beside the beat it then begins.</summary>
    public float spiderPreJumpDelay;
    public float spiderPreJumpOffset;
    public float smallJumpDelay;
    public float smallJumpOffset;

    private double? dspWaitUntil;
    private float? waitUntil;

    private void Wait(float seconds) => waitUntil = Time.Now + seconds;

    private void WaitForBeat(float minimumDelay, float offset)
    {
        var earliest = DeprecatedAudioManager.DspTime + Math.Max(minimumDelay, -offset);
        foreach (var beat in beatEvents)
        {
            if (DialogueManager.Instance.GetNextEventTime(beat, earliest) is not { } time) continue;
            dspWaitUntil = time + offset;
            return;
        }

        dspWaitUntil = earliest;
        this.Warning("Cannot get next beat.");
    }

    private bool IsDoneWaiting()
    {
        if (dspWaitUntil is { } beat)
        {
            if (DeprecatedAudioManager.DspTime <= beat) return false;
            dspWaitUntil = null;
        }

        if (waitUntil is not { } moment) return true;
        if (Time.Now <= moment) return false;
        waitUntil = null;
        return true;
    }
}
