/*
 * Brings hexadecimal colours to eight digits before reading them as one number, and leaves names
 * to System.Drawing. Unreadable text gives null.
 */
using System.Globalization;
using System.Linq;
using Engine;

namespace Quenby.Launcher;

/// <summary>Parses HTML colours: "#fc0", "#ffcc00", "#ffcc0080" (with opacity) or "gold".</summary>
internal static class HtmlColor
{
    public static Color? Parse(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        if (text[0] != '#')
        {
            var known = System.Drawing.Color.FromName(text);
            // FromName doesn't throw for an unknown name, so the flag has to be checked.
            return known is { IsKnownColor: true, IsSystemColor: false } ? new Color32(known.R, known.G, known.B, known.A) : null;
        }

        var digits = text[1..];
        // "#fc0" becomes "ffcc00", then "ffcc00ff", which gives 255, 204, 0 and full opacity.
        if (digits.Length is 3 or 4) digits = string.Concat(digits.Select(static digit => $"{digit}{digit}"));
        if (digits.Length == 6) digits += "ff";
        if (digits.Length != 8 || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return null;
        return new Color32((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
    }
}
