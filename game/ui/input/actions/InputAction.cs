/*
 * Defines the actions of the Game input set and gives each its default gamepad, keyboard or mouse
 * bindings. InputManager creates the set while it initializes, then resets it or loads the
 * player's stored bindings over it, and later enables or disables it as a whole. It also subtracts
 * opposite movement actions to get the steering direction, so holding Left and Right equally
 * cancels out.
 */
using Engine;

/// <summary>Input actions in a level. Saved bindings and the menu refer to them by name.</summary>
public sealed class InputAction : ActionSet
{
    public InputAction(BindingSourceType initialInputType)
    {
        LastInputType = initialInputType;
        Up = CreateAction("CONTROL_PLAYER_MOVE_UP");
        Down = CreateAction("CONTROL_PLAYER_MOVE_DOWN");
        Left = CreateAction("CONTROL_PLAYER_MOVE_LEFT");
        Right = CreateAction("CONTROL_PLAYER_MOVE_RIGHT");
        Use = CreateAction("CONTROL_PLAYER_USE");
        Attack = CreateAction("CONTROL_PLAYER_ATTACK");
        Dodge = CreateAction("CONTROL_PLAYER_DODGE");
        OpenInventory = CreateAction("CONTROL_INVENTORY_OPEN");
        Pause = CreateAction("CONTROL_MENU_PAUSE");
        Cancel = CreateAction("CONTROL_CANCEL");
        Screenshot = CreateAction("CONTROL_SCREENSHOT");
        Tap = CreateAction("CONTROL_TAP");
        // Must come after all CreateAction calls, because it uses the properties, which are null
        // until then.
        SetDefaults();
    }

    public Engine.InputAction Up { get; }
    public Engine.InputAction Down { get; }
    public Engine.InputAction Left { get; }
    public Engine.InputAction Right { get; }
    public Engine.InputAction Use { get; }
    public Engine.InputAction Attack { get; }
    public Engine.InputAction Dodge { get; }
    public Engine.InputAction OpenInventory { get; }
    public Engine.InputAction Pause { get; }
    public Engine.InputAction Cancel { get; }
    public Engine.InputAction Screenshot { get; }

    /// <summary>The action that selects a position in the level by touch or mouse.</summary>
    public Engine.InputAction Tap { get; }

    /// <summary>Adds the default bindings. Button hints show them in this order.</summary>
    private void SetDefaults()
    {
        // Use normally gets Action1 and Dodge Action2; with the Oriental binding style they are
        // exchanged.
        var (confirm, back) = FaceButtons.ForPlayer();
        Use.AddDefault(confirm);
        Dodge.AddDefault(back);
        // Runs before the arrow keys are added, so the letter comes first: on Qwerty, Up gets W,
        // left stick, D-pad, then the up arrow.
        SetKeyboardLayout(InputManager.KeyboardLayout);
        Up.AddDefaults(DeviceControl.LeftStickUp, DeviceControl.DPadUp).AddDefault(Key.UpArrow);
        Down.AddDefaults(DeviceControl.DPadDown, DeviceControl.LeftStickDown).AddDefault(Key.DownArrow);
        Left.AddDefaults(DeviceControl.DPadLeft, DeviceControl.LeftStickLeft).AddDefault(Key.LeftArrow);
        Right.AddDefaults(DeviceControl.DPadRight, DeviceControl.LeftStickRight).AddDefault(Key.RightArrow);
        // InputManager.UseKeyWentDown checks every key bound to Use, so a key added here also
        // continues and closes screens.
        Use.AddDefault(Key.LeftShift);
        Attack.AddDefaults(DeviceControl.Action3, DeviceControl.RightTrigger).AddDefault(Key.Control);
        // Some systems reserve Ctrl with the arrow keys and repeated presses of Shift, so there are alternative keys.
        Attack.AddDefault(Key.J);
        Use.AddDefault(Key.K);
        Dodge.AddDefaults(DeviceControl.LeftTrigger).AddDefault(Key.Space);
        OpenInventory.AddDefault(DeviceControl.Action4);
        Pause.AddDefault(Key.Escape);
        Pause.AddDefaults(FaceButtons.Commands);
        Cancel.AddDefault(Key.Backspace);
        Cancel.AddDefault(DeviceControl.LeftBumper);
        Screenshot.AddDefault(Key.F12);
        Screenshot.AddDefault(DeviceControl.Select);
        Tap.AddDefault(MouseControl.LeftButton);
    }

    /// <summary>
    /// Only adds keys and removes none, so a second call would add another layout's letters to the
    /// first.
    /// </summary>
    private void SetKeyboardLayout(KeyboardLayout layout)
    {
        // The letters differ so that the keys keep their physical places: the key left of W on
        // Qwerty is Q, which is A on Azerty and the quote key on Dvorak. Any other layout gets the
        // Qwerty letters.
        var (up, down, left, right, use, inventory) = layout switch
        {
            KeyboardLayout.Azerty => (Key.Z, Key.S, Key.Q, Key.D, Key.E, Key.A),
            KeyboardLayout.Dvorak => (Key.Comma, Key.O, Key.A, Key.E, Key.Period, Key.Quote),
            _ => (Key.W, Key.S, Key.A, Key.D, Key.E, Key.Q),
        };
        Up.AddDefault(up);
        Down.AddDefault(down);
        Left.AddDefault(left);
        Right.AddDefault(right);
        Use.AddDefault(use);
        OpenInventory.AddDefault(inventory);
    }
}
