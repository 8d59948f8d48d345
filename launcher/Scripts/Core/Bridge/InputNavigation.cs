namespace Quenby.Launcher;

/// <summary>What the player's keys and buttons say to the launcher.</summary>
public enum InputNavigation
{
    Left = 0,
    Right = 1,
    Up = 2,
    Down = 3,
    Select = 4,
    Back = 5,
}
