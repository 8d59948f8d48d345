namespace Engine;

/// <summary>The orientation in which the player holds the device.</summary>
public enum ScreenOrientation
{
    Unknown,
    Landscape,
    LandscapeFlipped,
    Portrait,
    PortraitFlipped,
}
