namespace Engine;

/// <summary>How the player holds the device.</summary>
public enum ScreenOrientation
{
    Unknown,
    Landscape,
    LandscapeFlipped,
    Portrait,
    PortraitFlipped,
}
