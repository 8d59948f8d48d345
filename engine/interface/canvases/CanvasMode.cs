namespace Engine;

/// <summary>Where a canvas is drawn.</summary>
public enum CanvasMode
{
    /// <summary>On top of the finished frame. World coordinates are screen pixels, counted from the bottom left.</summary>
    Overlay,

    /// <summary>On a plane in front of its camera, filling the view.</summary>
    Camera,

    /// <summary>In the level, at the position of its transform.</summary>
    World,
}
