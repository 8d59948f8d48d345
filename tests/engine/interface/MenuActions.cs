/*
 * Gives an InterfaceInput the actions that drive a menu in tests. The constructor creates them
 * through Make and assigns them as move, submit and cancel, so constructing the object is all a
 * caller has to do.
 */
namespace Engine.Tests;

/// <summary>The actions that control a menu, bound to a gamepad's D-pad and the arrow keys.</summary>
internal sealed class MenuActions : ActionSet
{
    public MenuActions(InterfaceInput input)
    {
        var left = Make("Left", DeviceControl.DPadLeft, Key.LeftArrow);
        var right = Make("Right", DeviceControl.DPadRight, Key.RightArrow);
        var down = Make("Down", DeviceControl.DPadDown, Key.DownArrow);
        var up = Make("Up", DeviceControl.DPadUp, Key.UpArrow);
        // Make binds one button and one key; the directions get the left stick as a third default.
        left.AddDefault(DeviceControl.LeftStickLeft);
        right.AddDefault(DeviceControl.LeftStickRight);
        down.AddDefault(DeviceControl.LeftStickDown);
        up.AddDefault(DeviceControl.LeftStickUp);
        // The argument order decides which action stands for which direction.
        input.MoveAction = new TwoAxisAction(left, right, down, up);
        input.SubmitAction = Make("Select", DeviceControl.Action1, Key.Return);
        input.CancelAction = Make("Back", DeviceControl.Action2, Key.Escape);
    }

    private InputAction Make(string name, DeviceControl control, Key key)
    {
        var action = CreateAction(name);
        action.AddDefault(control);
        action.AddDefault(key);
        return action;
    }
}
