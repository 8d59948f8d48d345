using System;

namespace Engine;

/// <summary>The state of the mouse. A touch that no control on the screen uses also moves the pointer and holds the left button.</summary>
public static class Mouse
{
    internal static readonly ControlBank Controls = new(Enum.GetValues<MouseControl>().Length);

    static Mouse() => CleanStart.Register(Reset);

    /// <summary>Pointer position in pixels from the lower left corner of the screen.</summary>
    public static Vector2 Position { get; internal set; }

    /// <summary>Whether the mouse itself was moved in this frame. Touches don't count.</summary>
    public static bool HasMoved { get; private set; }

    /// <summary>Movement of the wheel in this frame, in notches; positive is away from the player.</summary>
    public static float Wheel { get; private set; }

    public static bool AnyHeld => Controls.HeldCount > 0;
    public static bool IsHeld(MouseControl control) => Controls.IsHeld((int)control);

    /// <summary>Returns whether the button was pressed in this frame.</summary>
    public static bool WentDown(MouseControl control) => Controls.WentDown((int)control);

    public static bool WentUp(MouseControl control) => Controls.WentUp((int)control);

    internal static void BeginFrame()
    {
        Controls.BeginFrame();
        HasMoved = false;
        Wheel = 0f;

        // Released here, because the system reports only the wheel's movement, not its end.
        Controls.Release((int)MouseControl.PositiveScrollWheel);
        Controls.Release((int)MouseControl.NegativeScrollWheel);
    }

    internal static void Move(Vector2 to)
    {
        HasMoved |= to != Position;
        Position = to;
    }

    internal static void Turn(float notches)
    {
        Wheel += notches;
        if (notches != 0f) Controls.Press((int)(notches > 0f ? MouseControl.PositiveScrollWheel : MouseControl.NegativeScrollWheel));
    }

    private static void Reset()
    {
        Controls.Clear();
        Position = default;
        HasMoved = false;
        Wheel = 0f;
    }
}
