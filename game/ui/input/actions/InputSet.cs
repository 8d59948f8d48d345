using System;

/// <summary>Groups of input actions that can be enabled separately.</summary>
[Flags]
public enum InputSet
{
    None = 0,
    Menu = 1,
    Game = 2,
    Inventory = 4,
    Cheat = 8,
}
