namespace Engine;

/// <summary>The common places in the order of drawing.</summary>
public static class RenderQueue
{
    public const int Background = 1000;
    public const int Geometry = 2000;

    /// <summary>From here on things are see-through and drawn from far to near.</summary>
    public const int FirstTransparent = 2500;

    public const int Transparent = 3000;
    public const int Overlay = 4000;
}
