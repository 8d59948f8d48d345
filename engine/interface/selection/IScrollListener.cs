namespace Engine;

/// <summary>A component that is notified when the mouse wheel is turned while the pointer is over its object.</summary>
public interface IScrollListener
{
    void OnScroll(PointerEvent data);
}
