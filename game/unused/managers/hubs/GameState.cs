/// <summary>General state of the game in a scene.</summary>
public enum GameState
{
    Starting = 0,
    Playing = 1,
    Dying = 2,
}
