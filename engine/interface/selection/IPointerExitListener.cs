namespace Engine;

/// <summary>Hears the pointer leave its object and everything below it.</summary>
public interface IPointerExitListener
{
    void OnPointerExit(PointerEvent data);
}
