namespace Engine;

/// <summary>Notified when the mouse pointer or a finger enters the component's object or one of its children.</summary>
public interface IPointerEnterListener
{
    void OnPointerEnter(PointerEvent data);
}
