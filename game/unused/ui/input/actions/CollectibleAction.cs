/*
 * Defines the controls of the picture viewer when it is constructed. Each action goes through
 * Create, which registers it under a name and gives it one gamepad control and one or more keys as
 * defaults.
 */
using Engine;

/// <summary>Input actions for viewing the collected pictures.</summary>
public sealed class CollectibleAction : ActionSet
{
    public CollectibleAction()
    {
        // Each direction has the left stick, a WASD key and an arrow key, so that either hand can
        // navigate.
        Left = Create("COLLECTIBLE_MOVE_LEFT", DeviceControl.LeftStickLeft, Key.A, Key.LeftArrow);
        Right = Create("COLLECTIBLE_MOVE_RIGHT", DeviceControl.LeftStickRight, Key.D, Key.RightArrow);
        Up = Create("COLLECTIBLE_MOVE_UP", DeviceControl.LeftStickUp, Key.W, Key.UpArrow);
        Down = Create("COLLECTIBLE_MOVE_DOWN", DeviceControl.LeftStickDown, Key.S, Key.DownArrow);
        Select = Create("COLLECTIBLE_SELECT", DeviceControl.Action1, Key.LeftShift, Key.RightShift);
        Back = Create("COLLECTIBLE_CLOSE", DeviceControl.Action2, Key.Escape);
    }

    public Engine.InputAction Left { get; }
    public Engine.InputAction Right { get; }
    public Engine.InputAction Up { get; }
    public Engine.InputAction Down { get; }
    public Engine.InputAction Select { get; }
    public Engine.InputAction Back { get; }

    /// <summary>
    /// Keys is a params span, so callers can list any number of keys, such as two for Select and
    /// one for Back.
    /// </summary>
    private Engine.InputAction Create(string name, DeviceControl control, params System.ReadOnlySpan<Key> keys)
    {
        var action = CreateAction(name);
        action.AddDefault(control);
        foreach (var key in keys) action.AddDefault(key);
        return action;
    }
}
