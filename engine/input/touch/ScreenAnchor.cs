namespace Engine;

/// <summary>The point of the screen from which a touch control is placed: three rows in three columns.</summary>
public enum ScreenAnchor
{
    TopLeft,
    CenterLeft,
    BottomLeft,
    TopCenter,
    Center,
    BottomCenter,
    TopRight,
    CenterRight,
    BottomRight,
}
