namespace Engine;

/// <summary>The reference point on the screen for the position of a touch control.</summary>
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
