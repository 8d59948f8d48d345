namespace Engine;

/// <summary>Hears of the player's directions while its object is selected, and may use them up.</summary>
public interface IMoveListener
{
    void OnMove(MoveEvent data);
}
