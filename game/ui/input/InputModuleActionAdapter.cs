using Engine;
using MouseState = InputManager.MouseState;

/// <summary>Controls the interface with the menu's input actions. The mouse is used only while its pointer is visible.</summary>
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
        // Removes the highlight from the selected item, which would otherwise remain where the pointer was last.
        InterfaceEvents.SendPointerExit(Selection.Current);
    }
}
