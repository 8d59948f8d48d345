using System;

namespace Engine;

/// <summary>What a routine can wait for. Yielding nothing waits for the next frame.</summary>
public abstract class Wait
{
    /// <summary>Until everything in this frame has been drawn.</summary>
    public static Wait FrameEnd { get; } = new EndOfFrame();

    /// <summary>Until so much game time has passed since the routine began to wait.</summary>
    public static Wait Seconds(float seconds) => new GameTime(seconds);

    /// <summary>Until the answer is yes; asked once a frame.</summary>
    public static Wait Until(Func<bool> isDone) => new Polled(isDone);

    /// <summary>Asked once a frame, from the next frame on.</summary>
    public abstract bool IsOver { get; }

    internal sealed class EndOfFrame : Wait
    {
        public override bool IsOver => true;
    }

    /// <summary>Each routine keeps its own end, so that one such wait can serve many.</summary>
    internal sealed class GameTime(float seconds) : Wait
    {
        public float Length => seconds;
        public override bool IsOver => true;
    }

    private sealed class Polled(Func<bool> isDone) : Wait
    {
        public override bool IsOver => isDone();
    }
}
