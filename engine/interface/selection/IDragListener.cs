namespace Engine;

/// <summary>Notified when the player drags the mouse or a finger after pressing it on the component's object.</summary>
public interface IDragListener
{
    void OnDragBegin(PointerEvent data);
    void OnDrag(PointerEvent data);
    void OnDragEnd(PointerEvent data);
}
