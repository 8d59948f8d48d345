using System;

namespace Engine;

/// <summary>The combined state of all controls bound to an action.</summary>
internal struct ActionReading
{
    public float Value;
    public bool IsHeld;
    public bool WentDown;
    public bool WentUp;

    /// <summary>
    /// Whether one of the action's controls was already held before this frame. Presses and releases of the action's other controls are
    /// then ignored.
    /// </summary>
    public bool IsSteady;

    /// <summary>The type of the control that was pressed in this frame or has the highest value.</summary>
    public BindingSourceType Source;

    public void Add(ControlBank controls, int control, BindingSourceType source)
    {
        if (controls.IsTaken(control)) return;
        var value = controls.Value(control);
        var wentDown = controls.WentDown(control);
        if (value > Value || wentDown) Source = source;
        Value = Math.Max(Value, value);
        IsHeld |= controls.IsHeld(control);
        WentDown |= wentDown;
        WentUp |= controls.WentUp(control);
        IsSteady |= controls.IsHeld(control) && !wentDown;
    }
}
