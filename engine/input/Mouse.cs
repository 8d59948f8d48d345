using System;

namespace Engine;

/// <summary>The mouse. A finger that nothing on the screen takes moves it and holds its left button.</summary>
public static class Mouse
{
    internal static readonly ControlBank Controls = new(Enum.GetValues<MouseControl>().Length);

    static Mouse() => CleanStart.Register(Reset);

    /// <summary>Pixels from the lower left corner.</summary>
    public static Vector2 Position { get; internal set; }

    /// <summary>The mouse itself has moved in this frame; a touch does not count.</summary>
    public static bool HasMoved { get; private set; }

    /// <summary>The wheel's movement in this frame, in notches; away from the player is positive.</summary>
    public static float Wheel { get; private set; }

    public static bool AnyHeld => Controls.HeldCount > 0;
    public static bool IsHeld(MouseControl control) => Controls.IsHeld((int)control);

    /// <summary>True in the one frame in which the button was pressed.</summary>
    public static bool WentDown(MouseControl control) => Controls.WentDown((int)control);

    public static bool WentUp(MouseControl control) => Controls.WentUp((int)control);

    internal static void BeginFrame()
    {
        Controls.BeginFrame();
        HasMoved = false;
        Wheel = 0f;

        // The wheel has no release of its own.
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
