using System;

namespace Engine;

/// <summary>The combined state of all connected keyboards. Keys are identified by their physical position.</summary>
public static class Keyboard
{
    internal static readonly ControlBank Keys = new(Enum.GetValues<Key>().Length);

    static Keyboard() => CleanStart.Register(Keys.Clear);

    public static bool AnyHeld => Keys.HeldCount > 0;

    public static bool AnyWentDown => Keys.AnyWentDown;

    public static bool IsHeld(Key key) => Keys.IsHeld((int)key);

    /// <summary>Returns whether the key was pressed in this frame.</summary>
    public static bool WentDown(Key key) => Keys.WentDown((int)key);

    /// <summary>
    /// Returns the character on the key in the player's keyboard layout, or an empty string if it isn't a single character.
    /// </summary>
    public static string PrintedOn(Key key) => GameLoop.Host.Input.PrintedOn(key);

    internal static void Handle(Key key, bool isDown)
    {
        var either = EitherSide(key);
        if (isDown)
        {
            Keys.Press((int)key);
            if (either != Key.None) Keys.Press((int)either);
            return;
        }

        Keys.Release((int)key);
        if (either != Key.None && !Keys.IsHeld((int)OtherSide(key))) Keys.Release((int)either);
    }

    /// <summary>Makes action sets ignore a key that is held until it is released.</summary>
    internal static void Take(Key key)
    {
        Keys.Take((int)key);
        Keys.Take((int)EitherSide(key));
    }

    /// <summary>
    /// Returns the key that stands for both sides, for example <see cref="Key.Shift"/> for the left Shift key, or <see cref="Key.None"/>.
    /// </summary>
    internal static Key EitherSide(Key key) => key switch
    {
        >= Key.LeftShift and <= Key.LeftControl => key - Key.LeftShift + Key.Shift,
        >= Key.RightShift and <= Key.RightControl => key - Key.RightShift + Key.Shift,
        _ => Key.None,
    };

    internal static Key OtherSide(Key key) =>
        key < Key.RightShift ? key - Key.LeftShift + Key.RightShift : key - Key.RightShift + Key.LeftShift;
}
