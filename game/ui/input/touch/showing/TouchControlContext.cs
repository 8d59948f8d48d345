using System;

/// <summary>Situations in which touch controls can be shown.</summary>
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
