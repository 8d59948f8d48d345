using Engine;
using MouseState = InputManager.MouseState;

/// <summary>Lets the menu actions steer the interface, and the mouse only while its pointer shows.</summary>
public sealed class InputModuleActionAdapter : Component
{
    private InterfaceInput inputModule = null!;

    protected override void OnStart()
    {
        inputModule = Get<InterfaceInput>() ?? Object.Add<InterfaceInput>();
        inputModule.MoveAction = InputManager.MenuAction.Movement;
        inputModule.SubmitAction = InputManager.MenuAction.Select;
        inputModule.CancelAction = InputManager.MenuAction.Back;
        InputManager.MouseStateChanged += HandleMouseState;
        HandleMouseState(MouseState.Visible);
    }

    private void HandleMouseState(MouseState state)
    {
        inputModule.AcceptsMouse = state == MouseState.Visible;
        // A highlight must not stay behind where the pointer was.
        InterfaceEvents.SendPointerExit(Selection.Current);
    }
}
