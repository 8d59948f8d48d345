using System;

namespace Engine;

/// <summary>Keyboard and mouse axes by name, for test scenes. Independent of action sets.</summary>
public static class InputAxes
{
    /// <summary>Returns the value of the axis "Horizontal" or "Vertical", from -1 to 1, or of "Mouse ScrollWheel".</summary>
    public static float Get(string name) => name switch
    {
        "Horizontal" => Read(Key.A, Key.LeftArrow, Key.D, Key.RightArrow, static direction => direction.x),
        "Vertical" => Read(Key.S, Key.DownArrow, Key.W, Key.UpArrow, static direction => direction.y),
        "Mouse ScrollWheel" => Mouse.Wheel * 0.1f,
        _ => throw new ArgumentException(
            $"Unknown input axis: \"{name}\". Expected \"Horizontal\", \"Vertical\" or \"Mouse ScrollWheel\".", nameof(name)),
    };

    private static float Read(Key low, Key otherLow, Key high, Key otherHigh, Func<Vector2, float> ofDirection)
    {
        var value = 0f;
        if (Keyboard.IsHeld(low) || Keyboard.IsHeld(otherLow)) value -= 1f;
        if (Keyboard.IsHeld(high) || Keyboard.IsHeld(otherHigh)) value += 1f;
        foreach (var device in InputDevices.All) value += ofDirection(device.Direction);
        return Math.Clamp(value, -1f, 1f);
    }
}
