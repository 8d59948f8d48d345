namespace Engine;

/// <summary>Where a canvas lies.</summary>
public enum CanvasMode
{
    /// <summary>Over the finished picture; world units are screen pixels from the bottom left.</summary>
    Overlay,

    /// <summary>On a plane before its camera, filling the view.</summary>
    Camera,

    /// <summary>In the level, wherever its transform puts it.</summary>
    World,
}
