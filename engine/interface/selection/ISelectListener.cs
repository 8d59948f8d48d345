namespace Engine;

/// <summary>A component that is notified when its object has been selected.</summary>
public interface ISelectListener
{
    void OnSelect(InterfaceEvent? data);
}
