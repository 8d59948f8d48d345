using System;

namespace Engine;

/// <summary>All keyboards together, by the place of their keys.</summary>
public static class Keyboard
{
    internal static readonly ControlBank Keys = new(Enum.GetValues<Key>().Length);

    static Keyboard() => CleanStart.Register(Keys.Clear);

    public static bool AnyHeld => Keys.HeldCount > 0;

    /// <summary>True in a frame in which some key was pressed.</summary>
    public static bool AnyWentDown => Keys.AnyWentDown;

    public static bool IsHeld(Key key) => Keys.IsHeld((int)key);

    /// <summary>True in the one frame in which the key was pressed.</summary>
    public static bool WentDown(Key key) => Keys.WentDown((int)key);

    /// <summary>What stands on the key at this place of the player's keyboard, if it is one sign; otherwise nothing.</summary>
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

    /// <summary>Hides a press from action sets until the key is released.</summary>
    internal static void Take(Key key)
    {
        Keys.Take((int)key);
        Keys.Take((int)EitherSide(key));
    }

    /// <summary>Shift for the left and the right Shift key, and so on; nothing for keys that stand alone.</summary>
    internal static Key EitherSide(Key key) => key switch
    {
        >= Key.LeftShift and <= Key.LeftControl => key - Key.LeftShift + Key.Shift,
        >= Key.RightShift and <= Key.RightControl => key - Key.RightShift + Key.Shift,
        _ => Key.None,
    };

    internal static Key OtherSide(Key key) =>
        key < Key.RightShift ? key - Key.LeftShift + Key.RightShift : key - Key.RightShift + Key.LeftShift;
}
