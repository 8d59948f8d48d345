namespace Engine;

/// <summary>A component that is notified when the mouse pointer or a finger enters its object or one of the object's children.</summary>
public interface IPointerEnterListener
{
    void OnPointerEnter(PointerEvent data);
}
