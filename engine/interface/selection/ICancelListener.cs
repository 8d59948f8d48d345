namespace Engine;

/// <summary>A component that is notified when the player presses the cancel button while the component's object is selected.</summary>
public interface ICancelListener
{
    void OnCancel(InterfaceEvent data);
}
