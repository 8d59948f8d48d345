namespace Engine;

/// <summary>A component that is notified when a mouse button or finger is pressed and released on its object.</summary>
public interface IPointerClickListener
{
    void OnPointerClick(PointerEvent data);
}
