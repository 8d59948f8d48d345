using System;

namespace Engine;

/// <summary>What a routine can wait for. Yielding nothing waits for the next frame.</summary>
public abstract class Wait
{
    private static readonly Wait EndOfFrameWait = new EndOfFrame();

    /// <summary>Until everything in this frame has been drawn.</summary>
    public static Wait FrameEnd => EndOfFrameWait;

    /// <summary>Until so much game time has passed.</summary>
    public static Wait Seconds(float seconds) => new ScaledSeconds(seconds);

    /// <summary>Until the answer is yes; asked once a frame.</summary>
    public static Wait Until(Func<bool> isDone) => new Polled(isDone);

    /// <summary>Asked once a frame.</summary>
    public abstract bool IsOver { get; }

    private sealed class EndOfFrame : Wait
    {
        public override bool IsOver => true;
    }

    private sealed class ScaledSeconds(float seconds) : Wait
    {
        private readonly double end = Time.NowPrecise + seconds;
        public override bool IsOver => Time.NowPrecise >= end;
    }

    private sealed class Polled(Func<bool> isDone) : Wait
    {
        public override bool IsOver => isDone();
    }
}
