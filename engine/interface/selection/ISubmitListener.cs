namespace Engine;

/// <summary>Notified when the player presses the confirm button while the component's object is selected.</summary>
public interface ISubmitListener
{
    void OnSubmit(InterfaceEvent data);
}
