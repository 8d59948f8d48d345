namespace Engine;

/// <summary>Hears a button or finger go down and up again on its object.</summary>
public interface IPointerClickListener
{
    void OnPointerClick(PointerEvent data);
}
