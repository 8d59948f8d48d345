namespace Engine;

/// <summary>Hears a button or finger go down on its object.</summary>
public interface IPointerDownListener
{
    void OnPointerDown(PointerEvent data);
}
