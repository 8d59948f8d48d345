namespace Engine;

/// <summary>
/// A component that is notified when the player presses a direction while the component's object is selected. Can mark the event as used to
/// keep the selection from moving.
/// </summary>
public interface IMoveListener
{
    void OnMove(MoveEvent data);
}
