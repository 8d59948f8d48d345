using System;

/// <summary>What the player is doing, as far as touch controls care.</summary>
[Flags]
public enum TouchControlContext
{
    Ingame = 1,
    Inventory = 2,
    Menu = 4,
    Photobooth = 8,
    PhotoboothShareMenu = 16,
    ZuduruzevoMenu = 32,
}
