namespace Engine;

/// <summary>Hears the player go back while its object is selected.</summary>
public interface ICancelListener
{
    void OnCancel(InterfaceEvent data);
}
