namespace Engine;

/// <summary>Hears the player confirm while its object is selected.</summary>
public interface ISubmitListener
{
    void OnSubmit(InterfaceEvent data);
}
