using System;

namespace Engine;

/// <summary>What the controls of an action say together.</summary>
internal struct ActionReading
{
    public float Value;
    public bool WentDown;
    public bool WentUp;

    /// <summary>A control has been held since before this frame: then another one's press or release changes nothing.</summary>
    public bool IsSteady;

    /// <summary>The kind of the control that was pressed or is pushed furthest.</summary>
    public BindingSourceType Source;

    public void Add(ControlBank controls, int control, BindingSourceType source)
    {
        if (controls.IsTaken(control)) return;
        Add(controls.Value(control), controls.WentDown(control), controls.WentUp(control), source);
    }

    public void Add(float value, bool wentDown, bool wentUp, BindingSourceType source)
    {
        if (value > Value || wentDown) Source = source;
        Value = Math.Max(Value, value);
        WentDown |= wentDown;
        WentUp |= wentUp;
        IsSteady |= value >= ControlBank.Threshold && !wentDown;
    }
}
