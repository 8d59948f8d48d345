using System;

namespace Engine;

/// <summary>
/// The states of a device's controls, updated once per frame. If a control is pressed and released in the same frame, the release is
/// delayed until the next frame, so that the press isn't missed.
/// </summary>
internal sealed class ControlBank(int count)
{
    /// <summary>From this value on, a control counts as held.</summary>
    public const float Threshold = 0.5f;

    /// <summary>
    /// Below this value, a held control counts as released. The lower threshold prevents repeated presses by a trembling finger.
    /// </summary>
    private const float ReleaseThreshold = 0.4f;

    private readonly float[] values = new float[count];
    private readonly float[] waiting = new float[count];
    private readonly State[] states = new State[count];

    [Flags]
    private enum State : byte
    {
        None = 0,
        WentDown = 1,
        WentUp = 2,

        /// <summary>The control has a newer value in <see cref="waiting"/>, which is applied in the next frame.</summary>
        Waits = 4,

        /// <summary>Already pressed when the window got the focus. The control counts as released until the player lets go of it.</summary>
        Silent = 8,

        /// <summary>The press was used for something else, so action sets see the control as released.</summary>
        Taken = 16,

        /// <summary>Physically pressed, even if it counts as released.</summary>
        Down = 32,
    }

    public int HeldCount { get; private set; }

    public bool AnyWentDown
    {
        get
        {
            if (HeldCount == 0) return false;
            for (var control = 0; control < states.Length; control++)
                if (WentDown(control)) return true;
            return false;
        }
    }

    public float Value(int control) => (states[control] & State.Silent) == 0 ? values[control] : 0f;
    public bool IsHeld(int control) => (states[control] & (State.Down | State.Silent)) == State.Down;
    public bool WentDown(int control) => (states[control] & State.WentDown) != 0;
    public bool WentUp(int control) => (states[control] & State.WentUp) != 0;
    public bool IsTaken(int control) => (states[control] & State.Taken) != 0;

    /// <summary>Starts a new frame: clears the presses and releases of the previous frame and applies delayed values.</summary>
    public void BeginFrame()
    {
        for (var control = 0; control < states.Length; control++)
        {
            ref var state = ref states[control];
            if (state == State.None) continue;
            var waits = (state & State.Waits) != 0;
            if ((state & State.Down) == 0) state &= ~State.Taken;
            state &= State.Silent | State.Taken | State.Down;
            if (waits) Set(control, waiting[control]);
        }
    }

    /// <summary>Presses a key or button, even if its last release wasn't reported.</summary>
    public void Press(int control)
    {
        if ((states[control] & State.Silent) != 0) Set(control, 0f);
        Set(control, 1f);
    }

    public void Release(int control) => Set(control, 0f);

    public void Set(int control, float value)
    {
        ref var state = ref states[control];
        var wasDown = (state & State.Down) != 0;
        var isDown = value >= (wasDown ? ReleaseThreshold : Threshold);
        if (!isDown && (state & State.WentDown) != 0)
        {
            state |= State.Waits;
            waiting[control] = value;
            return;
        }

        state &= ~State.Waits;
        values[control] = value;
        if (wasDown == isDown) return;
        state ^= State.Down;
        if ((state & State.Silent) != 0)
        {
            state &= ~State.Silent;
            return;
        }

        state |= isDown ? State.WentDown : State.WentUp;
        HeldCount += isDown ? 1 : -1;
    }

    /// <summary>Makes action sets ignore a control that is held until it is released.</summary>
    public void Take(int control)
    {
        if ((states[control] & State.Down) != 0) states[control] |= State.Taken;
    }

    /// <summary>
    /// Releases all controls. Those that are still physically held count as released until the player has really released them.
    /// </summary>
    public void Silence()
    {
        for (var control = 0; control < states.Length; control++)
        {
            var wasHeld = IsHeld(control);
            // Only the release of a control can be delayed, so a control with a delayed value counts as released.
            var isDown = (states[control] & (State.Down | State.Waits)) == State.Down;
            if (!isDown) values[control] = 0f;
            states[control] = (isDown ? State.Silent | State.Down : State.None) | (wasHeld ? State.WentUp : State.None);
        }

        HeldCount = 0;
    }

    public void Clear()
    {
        Array.Clear(values);
        Array.Clear(states);
        HeldCount = 0;
    }
}
