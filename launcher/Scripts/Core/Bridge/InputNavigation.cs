namespace Quenby.Launcher;

/// <summary>The navigation commands that the game passes to the launcher.</summary>
public enum InputNavigation
{
    Left = 0,
    Right = 1,
    Up = 2,
    Down = 3,
    Select = 4,
    Back = 5,
}
