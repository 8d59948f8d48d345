namespace Engine;

/// <summary>Notified when the mouse pointer or a finger leaves the component's object and all its children.</summary>
public interface IPointerExitListener
{
    void OnPointerExit(PointerEvent data);
}
