namespace Engine;

/// <summary>Hears that another object is selected now.</summary>
public interface IDeselectListener
{
    void OnDeselect(InterfaceEvent? data);
}
