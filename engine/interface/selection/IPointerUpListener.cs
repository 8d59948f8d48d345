namespace Engine;

/// <summary>Hears the button or finger go up that went down on its object, wherever it is by then.</summary>
public interface IPointerUpListener
{
    void OnPointerUp(PointerEvent data);
}
