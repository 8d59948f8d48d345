/*
 * Reads colours from text and converts them between RGB, HSV and HSL. Hues are in degrees, while
 * the other components normally run from 0 to 1. Both conversions to a hue share Hue, and both
 * back share FromHue, which builds the colour from hue, chroma and the lowest component.
 * ColorToColorSpace and ColorSpaceToColor choose the conversion by ColorSpace; the blending
 * methods of this class use them to enter a colour space and leave it again.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.RegularExpressions;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Parses colours and converts them between colour spaces.</summary>
public static partial class ColorUtility
{
    public const float ANGLE_360 = 360f;
    public const float HALF_360 = 180f;
    public const string RED = "RED";
    public const string GREEN = "GREEN";
    public const string BLUE = "BLUE";
    public const string ALPHA = "ALPHA";
    public const string HEX = "[0-9A-F]{2}";
    /// <summary>
    /// White space may stand before and after the "#". "#FF8000" gives 255, 128 and 0; a number of
    /// digits other than six or eight doesn't match.
    /// </summary>
    public const string HEX_REGEX_PATTERN = $@"^\s*#?\s*(?<{RED}>{HEX})(?<{GREEN}>{HEX})(?<{BLUE}>{HEX})(?<{ALPHA}>{HEX})?$";

    /// <summary>
    /// Keys must be in lower case, because TryParseColorByName converts the name before looking it
    /// up.
    /// </summary>
    private static readonly Dictionary<string, Color> NAME_TO_COLOR_MAP = new()
    {
        ["black"] = Color.Black,
        ["blue"] = Color.Blue,
        ["clear"] = Color.Clear,
        ["cyan"] = Color.Cyan,
        ["gray"] = Color.Gray,
        ["green"] = Color.Green,
        ["grey"] = Color.Gray,
        ["magenta"] = Color.Magenta,
        ["red"] = Color.Red,
        ["white"] = Color.White,
        ["yellow"] = new Color32(255, 235, 4),
    };

    [GeneratedRegex(HEX_REGEX_PATTERN, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex HEX_REGEX { get; }

    /// <summary>Parses a colour name or hexadecimal digits.</summary>
    public static bool TryParse(string? value, out Color color) =>
        TryParseColorByName(value, out color) || TryParseColorByHex(value, out color);

    public static bool TryParseColorByName([NotNullWhen(true)] string? value, out Color color)
    {
        color = default;
        return value is not null && NAME_TO_COLOR_MAP.TryGetValue(value.ToLowerInvariant(), out color);
    }

    /// <summary>Parses six or eight hexadecimal digits with an optional "#".</summary>
    public static bool TryParseColorByHex([NotNullWhen(true)] string? value, out Color color)
    {
        color = default;
        if (value is null || HEX_REGEX.Match(value) is not { Success: true } match) return false;
        // Without alpha digits, the colour is opaque.
        color = new Color32(Read(RED), Read(GREEN), Read(BLUE), match.Groups[ALPHA].Success ? Read(ALPHA) : (byte)255);
        return true;

        byte Read(string group) => byte.Parse(match.Groups[group].ValueSpan, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
    }

    public static Vector3 ColorToHsv(Color color)
    {
        float max = Max(color), chroma = max - Min(color);
        // Black has max 0, so its saturation is set to 0 to avoid dividing by zero. For (1, 0.5,
        // 0), chroma is 1 and the result (30, 1, 1).
        return new Vector3(Hue(color, max, chroma), max == 0f ? 0f : chroma / max, max);
    }

    public static Color HsvToColor(Vector3 hsv)
    {
        var chroma = hsv.z * hsv.y;
        return FromHue(hsv.x, chroma, hsv.z - chroma);
    }

    public static Vector3 ColorToHsl(Color color)
    {
        float max = Max(color), min = Min(color), chroma = max - min;
        var lightness = (max + min) / 2f;
        // Chroma is 0 for black and white, where the divisor would be 0 as well. For (1, 0.5,
        // 0.5), lightness is 0.75 and chroma 0.5, so saturation is 0.5 / 0.5 = 1.
        var saturation = chroma == 0f ? 0f : chroma / (1f - MathF.Abs(2f * lightness - 1f));
        return new Vector3(Hue(color, max, chroma), MathUtility.Clamp01(saturation), MathUtility.Clamp01(lightness));
    }

    public static Color HslToColor(Vector3 hsl)
    {
        // Inverts ColorToHsl: lightness 0.75 and saturation 1 give chroma 0.5 and the lowest
        // component 0.75 - 0.25 = 0.5.
        var chroma = (1f - MathF.Abs(2f * hsl.z - 1f)) * hsl.y;
        return FromHue(hsl.x, chroma, hsl.z - chroma / 2f);
    }

    public static Vector4 ColorToHsva(Color color) => WithAlpha(ColorToHsv(color), color.a);
    public static Color HsvaToColor(Vector4 hsva) => HsvToColor(hsva).WithAlpha(hsva.w);
    public static Vector4 ColorToHsla(Color color) => WithAlpha(ColorToHsl(color), color.a);
    public static Color HslaToColor(Vector4 hsla) => HslToColor(hsla).WithAlpha(hsla.w);

    /// <summary>
    /// Values other than Hsva and Hsla leave the components as they are.
    /// </summary>
    public static Vector4 ColorToColorSpace(ColorSpace destination, Color color) => destination switch
    {
        ColorSpace.Hsva => ColorToHsva(color),
        ColorSpace.Hsla => ColorToHsla(color),
        _ => color,
    };

    public static Color ColorSpaceToColor(ColorSpace origin, Vector4 vector) => origin switch
    {
        ColorSpace.Hsva => HsvaToColor(vector),
        ColorSpace.Hsla => HslaToColor(vector),
        _ => vector,
    };

    public static Vector3 ColorToVector3(Color color) => new(color.r, color.g, color.b);
    public static Vector4 ColorToVector4(Color color) => color;
    public static Color Vector3ToColor(Vector3 vector) => new(vector.x, vector.y, vector.z);
    public static Color Vector4ToColor(Vector4 vector) => vector;

    private static float Max(Color color) => MathF.Max(color.r, MathF.Max(color.g, color.b));
    private static float Min(Color color) => MathF.Min(color.r, MathF.Min(color.g, color.b));
    private static Vector4 WithAlpha(Vector3 vector, float alpha) => new(vector.x, vector.y, vector.z, alpha);

    private static float Hue(Color color, float max, float chroma)
    {
        // Greys have no hue and get 0, which also avoids dividing by zero.
        if (chroma == 0f) return 0f;
        var sixths = max == color.r ? (color.g - color.b) / chroma % 6f : max == color.g
            ? (color.b - color.r) / chroma + 2f : (color.r - color.g) / chroma + 4f;
        // Reds with more blue than green come out negative and are moved up by a full turn: (1, 0,
        // 0.5) gives -0.5, hence -30 + 360 = 330.
        return sixths < 0f ? sixths * 60f + ANGLE_360 : sixths * 60f;
    }

    private static Color FromHue(float hue, float chroma, float lowest)
    {
        var sixths = MathUtility.ModAngle(hue) / 60f;
        // The component between the highest and the lowest. Hue 210 with chroma 1 gives sixths 3.5
        // and middle 0.5, thus (0, 0.5, 1) before lowest is added.
        var middle = chroma * (1f - MathF.Abs(sixths % 2f - 1f));
        var (r, g, b) = (int)sixths switch
        {
            1 => (middle, chroma, 0f),
            2 => (0f, chroma, middle),
            3 => (0f, middle, chroma),
            4 => (middle, 0f, chroma),
            5 => (chroma, 0f, middle),
            _ => (chroma, middle, 0f),
        };
        return new Color(r + lowest, g + lowest, b + lowest);
    }
}
