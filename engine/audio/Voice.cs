using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// A playing clip, as the main thread sees it. Changes are visible immediately and reach the mixer at the end of the frame. The mixer's
/// position is read at the start of each frame.
/// </summary>
internal sealed class Voice
{
    private VoiceOrder order;
    private int number;
    private long frame;
    private double position;
    private VoiceSettings sent;

    public MixedVoice Mixed { get; } = new();

    /// <summary>The mixer's report for the sound that is heard now. Updated at the start of each frame.</summary>
    public VoiceReport Report { get; set; }

    /// <summary>The mixer's latest report. The player may not have heard the reported sound yet.</summary>
    public VoiceReport Ahead { get; set; }

    public AudioClip? Clip { get; private set; }

    /// <summary>True from the start until the clip ends or is stopped, even while it waits to start or is paused.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Whether the clip is actually advancing. False until the start is heard, and during a pause.</summary>
    public bool IsMoving => IsPlaying && Report.Number == number && Report.Step > 0.0;

    /// <summary>Position in the clip, in audio frames.</summary>
    public int Position => (int)position;

    /// <summary>Returns the number of output frames until the end of the clip at the given speed.</summary>
    public double FramesLeft(double step) => Playback.FramesFor(Clip!.FrameCount - position, step);

    /// <summary>Returns the output frame at which a position of the clip will be heard next.</summary>
    public double FrameOf(double clipFrame, double step)
    {
        // The mixer works ahead of the audible output, so a pause may already be mixed whose start or end isn't heard yet. Later positions
        // are therefore calculated from the mixer's latest report.
        var knows = Ahead.Number == number;
        if (IsMoving && (Ahead.Frame <= Sound.HeardFrame || clipFrame < Report.PositionAt(Ahead.Frame)))
            return Sound.HeardFrame + (clipFrame - position) / step;
        if (knows && Ahead.Step > 0.0) return Ahead.Frame + (clipFrame - Ahead.Position) / step;
        return Math.Max((order & VoiceOrder.Start) != 0 ? frame : 0, Sound.Mixer.MixedFrames) +
            (clipFrame - (knows ? Ahead.Position : position)) / step;
    }

    public VoiceSettings Settings { get; set; } = new(1f, 1f, 1.0, false, false, null, null, null);

    /// <summary>Whether a start, stop or seek will be sent to the mixer at the end of the frame.</summary>
    public bool HasOrder => order != VoiceOrder.None;

    private bool HasNews => order != VoiceOrder.None || (IsPlaying && Settings != sent);

    public void Start(AudioClip clip, long atFrame = 0)
    {
        Clip = clip;
        IsPlaying = true;
        frame = atFrame;
        position = 0.0;
        Order(VoiceOrder.Start);
        Sound.Sounds(this);
    }

    public void Stop()
    {
        position = 0.0;
        if (!IsPlaying) return;
        IsPlaying = false;
        Order(VoiceOrder.Stop);
    }

    public void Seek(int clipFrame)
    {
        position = clipFrame;
        if (!IsPlaying) return;
        if ((order & VoiceOrder.Start) == 0) frame = Sound.HeardFrame;
        Order(order | VoiceOrder.Seek);
    }

    /// <summary>
    /// Updates the playback position from the mixer's latest report. Does nothing if the mixer hasn't processed the last command yet.
    /// </summary>
    public void ReadBack(long frame)
    {
        if (!IsPlaying || Report.Number != number) return;
        IsPlaying = Report.IsPlaying;
        position = IsPlaying ? Math.Clamp(Report.PositionAt(frame), 0.0, Math.Max(Clip!.FrameCount - 1, 0)) : 0.0;
    }

    public void HandOver(List<VoiceChange> changes)
    {
        if (!HasNews) return;
        if (IsPlaying && order != VoiceOrder.None) Clip!.Open((int)position);
        changes.Add(new VoiceChange(Mixed, order, number, Clip, frame, position, Settings));
        sent = Settings;
        order = VoiceOrder.None;
    }

    private void Order(VoiceOrder newOrder)
    {
        order = newOrder;
        number++;
    }
}
