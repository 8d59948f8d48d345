using System;
using Engine;

/// <summary>Keys and mouse buttons, whose signs are written rather than drawn.</summary>
public static partial class ButtonHintUtility
{
    /// <summary>A cap with the name of its key; it is as wide as that.</summary>
    public static SceneObject? GetKeyboardButton(string keyName)
    {
        var sign = GetButtonHint(new DeviceControlMapping(DeviceFamily.Steam, DeviceControl.None));
        if (sign?.GetInChildren<TextElement>(includeInactive: true) is not { } text) return sign;
        text.Text = keyName;
        sign.Get<KeyCap>()?.Fit();
        return sign;
    }

    /// <summary>Buttons without a picture have a cap with their name.</summary>
    public static SceneObject? GetMouseButton(MouseControl control) =>
        control is >= MouseControl.LeftButton and <= MouseControl.MiddleButton
        ? GetButtonHint(new DeviceControlMapping(DeviceFamily.Steam, DeviceControl.Button0 + (control - MouseControl.LeftButton)))
        : GetKeyboardButton(MouseToString(control));

    /// <summary>As the player's own keyboard has it, where that tells.</summary>
    public static string KeyToString(Key key) => key switch
    {
        Key.Control => "Ctrl",
        Key.LeftControl => "LeftCtrl",
        Key.RightControl => "RightCtrl",
        Key.Escape => "ESC",
        >= Key.Digit0 and <= Key.Digit9 => $"{key - Key.Digit0}",
        >= Key.Pad0 and <= Key.Pad9 => $"{key - Key.Pad0}",
        Key.Insert => "Ins",
        Key.Delete => "Del",
        Key.LeftArrow => "◀",
        Key.RightArrow => "▶",
        Key.UpArrow => "▲",
        Key.DownArrow => "▼",
        _ => Keyboard.PrintedOn(key) is { Length: > 0 } printed ? printed : key switch
        {
            Key.Backquote => "`",
            Key.Minus => "-",
            Key.Equals => "=",
            Key.LeftBracket => "[",
            Key.RightBracket => "]",
            Key.Backslash => "\\",
            Key.Semicolon => ";",
            Key.Quote => "\"",
            Key.Comma => ",",
            Key.Period => ".",
            Key.Slash => "/",
            _ => key.ToString(),
        },
    };

    public static string MouseToString(MouseControl control) => control switch
    {
        >= MouseControl.LeftButton and <= MouseControl.MiddleButton => $"Mouse {control - MouseControl.LeftButton + 1}",
        MouseControl.PositiveScrollWheel => "Scroll Up",
        MouseControl.NegativeScrollWheel => "Scroll Down",
        >= MouseControl.Button4 => $"Mouse {control - MouseControl.Button4 + 4}",
        _ => control.ToString(),
    };
}
