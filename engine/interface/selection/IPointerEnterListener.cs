namespace Engine;

/// <summary>Hears the pointer come over its object or something below it.</summary>
public interface IPointerEnterListener
{
    void OnPointerEnter(PointerEvent data);
}
