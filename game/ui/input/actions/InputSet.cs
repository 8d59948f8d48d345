using System;

/// <summary>Which parts of the game listen to the player's controls.</summary>
[Flags]
public enum InputSet
{
    None = 0,
    Menu = 1,
    Game = 2,
    Inventory = 4,
    Cheat = 8,
}
