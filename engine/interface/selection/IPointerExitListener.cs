namespace Engine;

/// <summary>A component that is notified when the mouse pointer or a finger leaves its object and all of the object's children.</summary>
public interface IPointerExitListener
{
    void OnPointerExit(PointerEvent data);
}
