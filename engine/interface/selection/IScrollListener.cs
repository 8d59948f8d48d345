namespace Engine;

/// <summary>Hears the mouse wheel turn over its object.</summary>
public interface IScrollListener
{
    void OnScroll(PointerEvent data);
}
