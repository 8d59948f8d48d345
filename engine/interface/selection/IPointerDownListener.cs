namespace Engine;

/// <summary>A component that is notified when a mouse button or finger is pressed on its object.</summary>
public interface IPointerDownListener
{
    void OnPointerDown(PointerEvent data);
}
