using System;

namespace Engine;

/// <summary>A condition that a coroutine can wait for. A coroutine that returns null instead waits for the next frame.</summary>
public abstract class Wait
{
    /// <summary>Waits until everything in this frame has been drawn.</summary>
    public static Wait FrameEnd { get; } = new EndOfFrame();

    /// <summary>Waits for the given duration in game time.</summary>
    public static Wait Seconds(float seconds) => new GameTime(seconds);

    /// <summary>Waits until the function returns true. It is called once per frame.</summary>
    public static Wait Until(Func<bool> isDone) => new Polled(isDone);

    /// <summary>Whether the wait is over. Checked once per frame, starting in the next frame.</summary>
    public abstract bool IsOver { get; }

    internal sealed class EndOfFrame : Wait
    {
        public override bool IsOver => true;
    }

    /// <summary>
    /// A wait for a duration in game time. The end time is stored in the coroutine, so that several coroutines can use the same instance.
    /// </summary>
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
