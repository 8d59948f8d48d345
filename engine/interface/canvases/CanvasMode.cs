namespace Engine;

/// <summary>Where a canvas is drawn.</summary>
public enum CanvasMode
{
    /// <summary>
    /// The canvas is drawn on top of the finished frame. Its world coordinates are screen pixels, counted from the bottom left.
    /// </summary>
    Overlay,

    /// <summary>The canvas is drawn on a plane in front of its camera and fills the view.</summary>
    Camera,

    /// <summary>The canvas is drawn in the level, at the position of its transform.</summary>
    World,
}
