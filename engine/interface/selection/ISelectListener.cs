namespace Engine;

/// <summary>Notified when the component's object has been selected.</summary>
public interface ISelectListener
{
    void OnSelect(InterfaceEvent? data);
}
