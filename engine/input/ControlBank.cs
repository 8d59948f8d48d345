using System;

namespace Engine;

/// <summary>
/// The state of many controls, read once a frame. A press is seen even when the release came in the same frame:
/// the release then waits for the next one.
/// </summary>
internal sealed class ControlBank(int count)
{
    /// <summary>From here on a control counts as held.</summary>
    public const float Threshold = 0.5f;

    private readonly float[] values = new float[count];
    private readonly float[] next = new float[count];
    private readonly State[] states = new State[count];

    [Flags]
    private enum State : byte
    {
        None = 0,
        WentDown = 1,
        WentUp = 2,

        /// <summary>The control was let go in the frame of its press; <see cref="next"/> holds what it came to.</summary>
        Waits = 4,

        /// <summary>Reads as released until it really is.</summary>
        Silent = 8,

        /// <summary>The same, but only for action sets.</summary>
        Taken = 16,
    }

    /// <summary>How many controls are held.</summary>
    public int HeldCount { get; private set; }

    public float Value(int control) => (states[control] & State.Silent) == 0 ? values[control] : 0f;
    public bool IsHeld(int control) => Value(control) >= Threshold;
    public bool WentDown(int control) => (states[control] & State.WentDown) != 0;
    public bool WentUp(int control) => (states[control] & State.WentUp) != 0;

    /// <summary>Whether actions may read the control.</summary>
    public bool IsTaken(int control) => (states[control] & State.Taken) != 0;

    /// <summary>A new frame: what waited happens, and the past frame's presses and releases are over.</summary>
    public void BeginFrame()
    {
        for (var control = 0; control < states.Length; control++)
        {
            if (states[control] == State.None) continue;
            var waits = (states[control] & State.Waits) != 0;
            states[control] &= State.Silent | State.Taken;
            if (waits) Set(control, next[control]);
        }
    }

    /// <summary>A control that has only up and down. Going down again means that it was up meanwhile.</summary>
    public void Press(int control)
    {
        if ((states[control] & State.Waits) == 0 && values[control] >= Threshold && (states[control] & State.Silent) == 0) return;
        if ((states[control] & State.Silent) != 0) Set(control, 0f);
        Set(control, 1f);
    }

    public void Set(int control, float value)
    {
        ref var state = ref states[control];
        if (value < Threshold && (state & State.WentDown) != 0)
        {
            state |= State.Waits;
            next[control] = value;
            return;
        }

        state &= ~State.Waits;
        bool was = values[control] >= Threshold, isDown = value >= Threshold;
        values[control] = value;
        if (was == isDown) return;
        if (!isDown) state &= ~State.Taken;
        if ((state & State.Silent) != 0)
        {
            if (!isDown) state &= ~State.Silent;
            return;
        }

        state |= isDown ? State.WentDown : State.WentUp;
        HeldCount += isDown ? 1 : -1;
    }

    public void Clear()
    {
        Array.Clear(values);
        Array.Clear(states);
        HeldCount = 0;
    }

    /// <summary>Hides a control from action sets until it is released.</summary>
    public void Take(int control)
    {
        if (values[control] >= Threshold) states[control] |= State.Taken;
    }

    /// <summary>Releases everything. What the player still holds stays silent until it has really been let go.</summary>
    public void ReleaseAll()
    {
        for (var control = 0; control < states.Length; control++)
        {
            if ((states[control] & State.Waits) != 0) values[control] = next[control];
            var wasHeld = values[control] >= Threshold && (states[control] & State.Silent) == 0;
            states[control] = values[control] >= Threshold ? State.Silent : State.None;
            if (wasHeld) states[control] |= State.WentUp;
            else if (values[control] < Threshold) values[control] = 0f;
        }

        HeldCount = 0;
    }
}
