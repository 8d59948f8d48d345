namespace Engine;

/// <summary>The drawing orders that the game's canvases share; higher lies on top.</summary>
public static class CanvasOrder
{
    public const int Hud = 0;
    public const int TouchControls = 5;
    public const int Menu = 10;
    public const int Fader = 100;

    /// <summary>Load screen and launcher: they open while the fader covers everything.</summary>
    public const int LoadScreen = 200;

    /// <summary>The small marks that tell of saving and loading.</summary>
    public const int Indicator = 300;
}
