using System;

namespace Engine;

/// <summary>All keyboards together, by the place of their keys.</summary>
public static class Keyboard
{
    internal static readonly ControlBank Keys = new(Enum.GetValues<Key>().Length);

    static Keyboard() => CleanStart.Register(Keys.Clear);

    public static bool AnyHeld => Keys.HeldCount > 0;
    public static bool IsHeld(Key key) => Keys.IsHeld((int)key);

    /// <summary>True in the one frame in which the key was pressed.</summary>
    public static bool WentDown(Key key) => Keys.WentDown((int)key);
}
