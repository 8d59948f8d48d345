namespace Engine;

/// <summary>Follows a pointer that went down on its object and moves.</summary>
public interface IDragListener
{
    void OnDragBegin(PointerEvent data);
    void OnDrag(PointerEvent data);
    void OnDragEnd(PointerEvent data);
}
