namespace Engine;

/// <summary>Notified when the player presses the cancel button while the component's object is selected.</summary>
public interface ICancelListener
{
    void OnCancel(InterfaceEvent data);
}
