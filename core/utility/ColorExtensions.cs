/*
 * Replaces single channels of a colour, returning a new colour each time, and converts colours to
 * hexadecimal text.
 */
using System.Globalization;
using Engine;

namespace QuenbyCore.Utility;

public static class ColorExtensions
{
    public static Color ReplaceR(this Color color, float r) => new(r, color.g, color.b, color.a);
    public static Color ReplaceG(this Color color, float g) => new(color.r, g, color.b, color.a);
    public static Color ReplaceB(this Color color, float b) => new(color.r, color.g, b, color.a);
    public static Color ReplaceA(this Color color, float a) => new(color.r, color.g, color.b, a);

    /// <summary>Returns the colour as a hexadecimal text such as "#ff8000".</summary>
    public static string ToHexValue(this Color color, bool writeAlpha)
    {
        // The conversion gives whole bytes, and x2 writes each as two digits. Bytes 255, 128, 0
        // and 255 give "#ff8000ff" with alpha.
        Color32 bytes = color;
        var value = string.Create(CultureInfo.InvariantCulture, $"#{bytes.r:x2}{bytes.g:x2}{bytes.b:x2}");
        return writeAlpha ? value + bytes.a.ToString("x2", CultureInfo.InvariantCulture) : value;
    }
}
