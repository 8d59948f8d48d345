namespace Engine.Tests;

/// <summary>A few actions of a game and its menu with typical bindings.</summary>
internal sealed class Play : ActionSet
{
    public Play()
    {
        Left = Create("LEFT", DeviceControl.LeftStickLeft, Key.A);
        Right = Create("RIGHT", DeviceControl.LeftStickRight, Key.D);
        Down = Create("DOWN", DeviceControl.LeftStickDown, Key.S);
        Up = Create("UP", DeviceControl.LeftStickUp, Key.W);
        Up.AddDefault(Key.UpArrow);
        Use = Create("USE", DeviceControl.Action1, Key.Space);
        Attack = Create("ATTACK", DeviceControl.Action3, Key.Control);
        Movement = new TwoAxisAction(Left, Right, Down, Up);
    }

    public InputAction Left { get; }
    public InputAction Right { get; }
    public InputAction Down { get; }
    public InputAction Up { get; }
    public InputAction Use { get; }
    public InputAction Attack { get; }
    public TwoAxisAction Movement { get; }

    private InputAction Create(string name, DeviceControl control, Key key)
    {
        var action = CreateAction(name);
        action.AddDefault(control);
        action.AddDefault(key);
        return action;
    }
}
