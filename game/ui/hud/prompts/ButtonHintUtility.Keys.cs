using System;
using System.Text.RegularExpressions;
using Engine;

/// <summary>Icons for keys and mouse buttons. Most of them contain a text instead of an image.</summary>
public static partial class ButtonHintUtility
{
    /// <summary>Returns a key icon with the given name, which adapts its width.</summary>
    public static SceneObject? GetKeyboardButton(string keyName)
    {
        var sign = GetButtonHint(new DeviceControlMapping(DeviceFamily.Steam, DeviceControl.None));
        if (sign?.GetInChildren<TextElement>(includeInactive: true) is not { } text) return sign;
        text.Text = keyName;
        sign.Get<KeyCap>()?.Fit();
        return sign;
    }

    /// <summary>Returns the icon of a mouse button. Buttons without an image use a key icon with their name.</summary>
    public static SceneObject? GetMouseButton(MouseControl control) =>
        control is >= MouseControl.LeftButton and <= MouseControl.MiddleButton
        ? GetButtonHint(new DeviceControlMapping(DeviceFamily.Steam, DeviceControl.Button0 + (control - MouseControl.LeftButton)))
        : GetKeyboardButton(MouseToString(control));

    /// <summary>Returns a key's name as printed on the player's keyboard, if known.</summary>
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

    /// <summary>Matches the start of the second word in names of keys such as "LeftShift".</summary>
    [GeneratedRegex("(?<=[a-z])(?=[A-Z])", RegexOptions.CultureInvariant)]
    private static partial Regex WordStart { get; }
}
