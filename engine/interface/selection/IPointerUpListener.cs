namespace Engine;

/// <summary>
/// A component that is notified when a mouse button or finger that was pressed on its object is released, even if the pointer is no longer
/// over the object.
/// </summary>
public interface IPointerUpListener
{
    void OnPointerUp(PointerEvent data);
}
