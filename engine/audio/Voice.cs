using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// The main thread's end of a sounding clip. What was set reads back at once; the mixer hears of it at the frame's end,
/// and where it is then comes back with each frame.
/// </summary>
internal sealed class Voice
{
    private VoiceOrder order;
    private int number;
    private long frame;
    private double position;
    private VoiceSettings sent;

    public MixedVoice Mixed { get; } = new();

    /// <summary>Filled in at the beginning of a frame.</summary>
    public VoiceReport Report { get; set; }

    /// <summary>The latest one, of which nothing may be heard yet.</summary>
    public VoiceReport Ahead { get; set; }

    public AudioClip? Clip { get; private set; }

    /// <summary>True from start to end or stop, also while waiting or held by the pause.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>True while the mixer is known to move through the clip: not before the start is heard, nor during the pause.</summary>
    public bool IsMoving => IsPlaying && Report.Number == number && Report.Step > 0.0;

    /// <summary>In frames of the clip.</summary>
    public int Position => (int)position;

    /// <summary>How many frames of output are left at a speed.</summary>
    public double FramesLeft(double step) => Playback.FramesFor(Clip!.FrameCount - position, step);

    /// <summary>The frame of the output at which a place of the clip is heard, the next time it comes by.</summary>
    public double FrameOf(double clipFrame, double step)
    {
        // What is mixed already may have met a pause, or the end of one, that is not heard yet.
        var knows = Ahead.Number == number;
        if (IsMoving && (Ahead.Frame <= Sound.HeardFrame || clipFrame < Report.PositionAt(Ahead.Frame)))
            return Sound.HeardFrame + (clipFrame - position) / step;
        if (knows && Ahead.Step > 0.0) return Ahead.Frame + (clipFrame - Ahead.Position) / step;
        return Math.Max((order & VoiceOrder.Start) != 0 ? frame : 0, Sound.Mixer.MixedFrames) +
            (clipFrame - (knows ? Ahead.Position : position)) / step;
    }

    public VoiceSettings Settings { get; set; } = new(1f, 1f, 1.0, false, false, null, null, null);

    /// <summary>It starts, stops or jumps with this frame's end.</summary>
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

    /// <summary>Takes over where the mixer is, once it has heard of the last order.</summary>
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
