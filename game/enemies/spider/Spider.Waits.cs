using System;
using Engine;

/// <summary>
/// The spider's waiting times. They are measured in game time or, when the spider waits for a beat, by the clock of the music.
/// </summary>
public sealed partial class Spider
{
    /// <summary>The events that count as beats, in order of preference.</summary>
    public DialogueEvent[] beatEvents =
    [
        DialogueEvent.SpiderlingEvent, DialogueEvent.SpiderlingEventHalfTime, DialogueEvent.SpiderQueenEvent,
        DialogueEvent.SpiderQueenEventSpecial,
        DialogueEvent.ClockworkChorusEvent, DialogueEvent.TentacleBeat, DialogueEvent.PathwayLightning,
    ];

    /// <summary>
    /// Minimum delay before a jump attack in seconds; <see cref="smallJumpDelay"/> applies to hops. <see cref="spiderPreJumpOffset"/> and
    /// <see cref="smallJumpOffset"/> are the times between the beat and the start of the movement.
    /// </summary>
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
