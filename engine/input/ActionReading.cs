using System;

namespace Engine;

/// <summary>What the controls of an action say together.</summary>
internal struct ActionReading
{
    public float Value;
    public bool IsHeld;
    public bool WentDown;
    public bool WentUp;

    /// <summary>A control has been held since before this frame: then another one's press or release changes nothing.</summary>
    public bool IsSteady;

    /// <summary>The kind of the control that was pressed or is pushed furthest.</summary>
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
