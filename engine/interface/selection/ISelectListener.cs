namespace Engine;

/// <summary>Hears that its object has been selected.</summary>
public interface ISelectListener
{
    void OnSelect(InterfaceEvent? data);
}
