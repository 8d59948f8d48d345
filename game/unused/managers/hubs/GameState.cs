/// <summary>
/// Phases that GameStateManager stores; its PlayerCanMove holds during Playing alone.
/// </summary>
public enum GameState
{
    Starting = 0,
    Playing = 1,
    Dying = 2,
}
