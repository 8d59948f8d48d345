namespace Engine;

/// <summary>Notified when a mouse button or finger pressed on the component's object is released, even elsewhere.</summary>
public interface IPointerUpListener
{
    void OnPointerUp(PointerEvent data);
}
