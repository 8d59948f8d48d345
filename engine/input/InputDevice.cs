using System;

namespace Engine;

/// <summary>A gamepad, or the set of on-screen touch controls.</summary>
public sealed class InputDevice
{
    /// <summary>Deflection up to which a stick counts as centred.</summary>
    private const float DeadZone = 0.2f;

    /// <summary>Value up to which a trigger counts as released, because worn triggers don't return completely.</summary>
    private const float TriggerDeadZone = 0.1f;

    /// <summary>Seconds after which the motors are set again. Drivers stop them after a while, in case the game hangs.</summary>
    private const double MotorSeconds = 1.0;

    private readonly ControlBank controls = new((int)DeviceControl.Button19 + 1);
    private Vector2 leftStick;
    private Vector2 rightStick;
    private Vector2 motors;
    private double motorsSent;

    internal InputDevice(long id, DeviceDescription description, DeviceClass deviceClass)
    {
        Id = id;
        Name = description.Name;
        IsKnown = description.IsKnown;
        Family = description.Family;
        Class = deviceClass;
    }

    public string Name { get; }
    public DeviceClass Class { get; }
    public DeviceFamily Family { get; }

    /// <summary>Whether the gamepad's layout is known. The buttons of an unknown one only have numbers.</summary>
    public bool IsKnown { get; }

    public bool IsAttached { get; private set; } = true;

    /// <summary>Whether a menu button, such as Start, Back or Menu, was pressed in this frame.</summary>
    public bool CommandWentDown => AnyWentDown(DeviceControl.Back, DeviceControl.Minus);

    /// <summary>Whether a face button, bumper, trigger, stick or numbered button was pressed in this frame.</summary>
    public bool AnyButtonWentDown =>
        AnyWentDown(DeviceControl.LeftTrigger, DeviceControl.Action4)
            || AnyWentDown(DeviceControl.TouchPadButton, DeviceControl.Button19) ||
        WentDown(DeviceControl.LeftStickButton) || WentDown(DeviceControl.RightStickButton);

    /// <summary>The combined direction of the left stick and the D-pad, with a length of at most 1.</summary>
    public Vector2 Direction { get; private set; }

    public bool DirectionChanged { get; private set; }

    /// <summary>Whether the left stick or D-pad was moved in this frame after both had been centred.</summary>
    public bool DirectionWentOut { get; private set; }

    public Vector2 DPad => new(
        Value(DeviceControl.DPadRight) - Value(DeviceControl.DPadLeft),
        Value(DeviceControl.DPadUp) - Value(DeviceControl.DPadDown));

    internal long Id { get; }

    /// <summary>Returns the value of a control: 0 to 1, or -1 to 1 for a complete stick axis.</summary>
    public float Value(DeviceControl control) => control switch
    {
        DeviceControl.LeftStickX => Value(DeviceControl.LeftStickRight) - Value(DeviceControl.LeftStickLeft),
        DeviceControl.LeftStickY => Value(DeviceControl.LeftStickUp) - Value(DeviceControl.LeftStickDown),
        DeviceControl.RightStickX => Value(DeviceControl.RightStickRight) - Value(DeviceControl.RightStickLeft),
        DeviceControl.RightStickY => Value(DeviceControl.RightStickUp) - Value(DeviceControl.RightStickDown),
        _ => controls.Value((int)control),
    };

    public bool IsHeld(DeviceControl control) =>
        control is >= DeviceControl.LeftStickX and <= DeviceControl.RightStickY
            ? Math.Abs(Value(control)) >= ControlBank.Threshold : controls.IsHeld((int)control);

    /// <summary>Returns whether the control was pressed in this frame.</summary>
    public bool WentDown(DeviceControl control) => controls.WentDown((int)control);

    /// <summary>Returns the label on the control, such as "A" or "Cross".</summary>
    public string NameOf(DeviceControl control) => ControlNames.Of(Family, control);

    /// <summary>
    /// Sets the strength of the low- and high-frequency motor, 0 to 1, until the next call. The motors stay off while the window has no
    /// focus.
    /// </summary>
    public void Vibrate(float low, float high)
    {
        if (!float.IsFinite(low) || !float.IsFinite(high)) return;
        var asked = InputDevices.HasFocus && IsAttached ? new Vector2(Math.Clamp(low, 0f, 1f), Math.Clamp(high, 0f, 1f)) : default;
        if (asked.Equals(motors)) return;
        motors = asked;
        SendMotors();
    }

    internal void BeginFrame()
    {
        controls.BeginFrame();
        DirectionChanged = DirectionWentOut = false;
        if (!motors.Equals(default) && GameLoop.Host.Seconds - motorsSent >= MotorSeconds) SendMotors();
    }

    /// <summary>
    /// Processes a new value of a control. Stick values can come as complete axes or single directions, without a dead zone.
    /// </summary>
    internal void Handle(DeviceControl control, float value)
    {
        switch (control)
        {
            case DeviceControl.LeftStickX: MoveStick(ref leftStick, new Vector2(value, leftStick.y), DeviceControl.LeftStickUp); break;
            case DeviceControl.LeftStickY: MoveStick(ref leftStick, new Vector2(leftStick.x, value), DeviceControl.LeftStickUp); break;
            case DeviceControl.RightStickX: MoveStick(ref rightStick, new Vector2(value, rightStick.y), DeviceControl.RightStickUp); break;
            case DeviceControl.RightStickY: MoveStick(ref rightStick, new Vector2(rightStick.x, value), DeviceControl.RightStickUp); break;
            case DeviceControl.LeftStickUp: Handle(DeviceControl.LeftStickY, value); break;
            case DeviceControl.LeftStickDown: Handle(DeviceControl.LeftStickY, -value); break;
            case DeviceControl.LeftStickLeft: Handle(DeviceControl.LeftStickX, -value); break;
            case DeviceControl.LeftStickRight: Handle(DeviceControl.LeftStickX, value); break;
            case DeviceControl.RightStickUp: Handle(DeviceControl.RightStickY, value); break;
            case DeviceControl.RightStickDown: Handle(DeviceControl.RightStickY, -value); break;
            case DeviceControl.RightStickLeft: Handle(DeviceControl.RightStickX, -value); break;
            case DeviceControl.RightStickRight: Handle(DeviceControl.RightStickX, value); break;
            case DeviceControl.LeftTrigger or DeviceControl.RightTrigger: controls.Set((int)control, value < TriggerDeadZone ? 0f : value);
            break;
            default: controls.Set((int)control, value); break;
        }

        if (controls.HeldCount > 0 || IsPushed()) InputDevices.MarkActive(this);
    }

    /// <summary>Updates derived values after all events of the frame.</summary>
    internal void EndPolling()
    {
        controls.Set((int)DeviceControl.Command, AnyHeld(DeviceControl.Back, DeviceControl.Minus) ? 1f : 0f);
        var direction = new Vector2(Value(DeviceControl.LeftStickX), Value(DeviceControl.LeftStickY)) + DPad;
        if (direction.SqrLength > 1f) direction = direction.Normalized;
        DirectionChanged = direction != Direction;
        DirectionWentOut = DirectionChanged && Direction == Vector2.Zero;
        Direction = direction;
    }

    internal void Read(DeviceControl control, ref ActionReading reading)
    {
        var source = Class == DeviceClass.TouchScreen ? BindingSourceType.Touch : IsKnown
            ? BindingSourceType.Device : BindingSourceType.UnknownDevice;
        var (first, second) = control switch
        {
            DeviceControl.LeftStickX => (DeviceControl.LeftStickLeft, DeviceControl.LeftStickRight),
            DeviceControl.LeftStickY => (DeviceControl.LeftStickUp, DeviceControl.LeftStickDown),
            DeviceControl.RightStickX => (DeviceControl.RightStickLeft, DeviceControl.RightStickRight),
            DeviceControl.RightStickY => (DeviceControl.RightStickUp, DeviceControl.RightStickDown),
            _ => (control, DeviceControl.None),
        };
        reading.Add(controls, (int)first, source);
        if (second != DeviceControl.None) reading.Add(controls, (int)second, source);
    }

    /// <summary>Hides a control's current press from action sets until its release.</summary>
    internal void Take(DeviceControl control)
    {
        controls.Take((int)control);
        if (control is >= DeviceControl.Back and <= DeviceControl.Minus) controls.Take((int)DeviceControl.Command);
    }

    /// <summary>Hides all presses of this frame from action sets until the controls are released.</summary>
    internal void TakePresses()
    {
        for (var control = DeviceControl.LeftStickUp; control <= DeviceControl.Button19; control++)
            if (controls.WentDown((int)control)) Take(control);
    }

    /// <summary>Releases all controls and stops the motors.</summary>
    internal void Silence()
    {
        controls.Silence();
        Vibrate(0f, 0f);
    }

    internal void Detach()
    {
        controls.Silence();
        Vibrate(0f, 0f);
        IsAttached = false;
    }

    private void MoveStick(ref Vector2 stick, Vector2 to, DeviceControl up)
    {
        stick = to;
        var length = stick.Length;
        var place = length > DeadZone ? stick * (Math.Min((length - DeadZone) / (1f - DeadZone), 1f) / length) : default;

        // The controls for up, down, left and right have consecutive numbers.
        controls.Set((int)up, Math.Max(place.y, 0f));
        controls.Set((int)up + 1, Math.Max(-place.y, 0f));
        controls.Set((int)up + 2, Math.Max(-place.x, 0f));
        controls.Set((int)up + 3, Math.Max(place.x, 0f));
    }

    private bool IsPushed()
    {
        for (var control = DeviceControl.LeftStickUp; control <= DeviceControl.RightTrigger; control++)
            if (controls.Value((int)control) > 0f) return true;
        return false;
    }

    private bool AnyWentDown(DeviceControl from, DeviceControl to)
    {
        for (var control = from; control <= to; control++)
            if (WentDown(control)) return true;
        return false;
    }

    private bool AnyHeld(DeviceControl from, DeviceControl to)
    {
        for (var control = from; control <= to; control++)
            if (controls.IsHeld((int)control)) return true;
        return false;
    }

    private void SendMotors()
    {
        motorsSent = GameLoop.Host.Seconds;
        GameLoop.Host.Input.SetMotors(Id, motors.x, motors.y);
    }
}
