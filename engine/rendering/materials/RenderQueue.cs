namespace Engine;

/// <summary>Common positions in the drawing order.</summary>
public static class RenderQueue
{
    public const int Background = 1000;
    public const int Geometry = 2000;

    /// <summary>From this value on, materials are transparent and drawn from far to near.</summary>
    public const int FirstTransparent = 2500;

    public const int Transparent = 3000;
    public const int Overlay = 4000;
}
