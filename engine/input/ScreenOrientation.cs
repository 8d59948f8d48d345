/*
 * Names the ways a screen can be turned, with Unknown as default.
 */
namespace Engine;

public enum ScreenOrientation
{
    Unknown,
    Landscape,
    LandscapeFlipped,
    Portrait,
    PortraitFlipped,
}
