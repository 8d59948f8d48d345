namespace Engine;

/// <summary>The buttons of a mouse, and its wheel's two directions.</summary>
public enum MouseControl
{
    None,
    LeftButton,
    RightButton,
    MiddleButton,
    PositiveScrollWheel,
    NegativeScrollWheel,
    Button4,
    Button5,
    Button6,
    Button7,
    Button8,
    Button9,
}
