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

    /// <summary>Below this it is released again: a finger that trembles halfway presses once.</summary>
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

        /// <summary>What the control has come to meanwhile lies in <see cref="waiting"/>.</summary>
        Waits = 4,

        /// <summary>Reads as released until it really is: held since before the focus came.</summary>
        Silent = 8,

        /// <summary>The same for action sets only: the press has served another purpose.</summary>
        Taken = 16,

        /// <summary>Pressed and not yet released, also while it is silent.</summary>
        Down = 32,
    }

    /// <summary>How many controls are held.</summary>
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

    /// <summary>A new frame: what waited happens, and the past frame's presses and releases are over.</summary>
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

    /// <summary>A control that has only up and down has been pressed: it was up before, whatever we were told.</summary>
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

    /// <summary>Hides a press from action sets until the control is released.</summary>
    public void Take(int control)
    {
        if ((states[control] & State.Down) != 0) states[control] |= State.Taken;
    }

    /// <summary>Releases everything. What the player goes on holding stays silent until it has really been let go.</summary>
    public void Silence()
    {
        for (var control = 0; control < states.Length; control++)
        {
            var wasHeld = IsHeld(control);
            // What waits is always a release.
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
