namespace Engine;

/// <summary>The drawing orders of the game's canvases. Higher values are drawn on top.</summary>
public static class CanvasOrder
{
    public const int Hud = 0;
    public const int TouchControls = 5;
    public const int Menu = 10;
    public const int Fader = 100;

    /// <summary>
    /// Load screen and launcher. They open while the screen is faded out, so they are drawn above the <see cref="Fader"/>.
    /// </summary>
    public const int LoadScreen = 200;

    /// <summary>The small icons for saving and loading.</summary>
    public const int Indicator = 300;
}
