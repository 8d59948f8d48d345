namespace Engine;

/// <summary>A component that is notified when its object is no longer selected.</summary>
public interface IDeselectListener
{
    void OnDeselect(InterfaceEvent? data);
}
