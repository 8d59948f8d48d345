/*
 * Converts a display mode to the comma-separated text kept in the options and back, where the
 * refresh rate survives only as a whole number.
 */
using System;
using System.Globalization;
using Engine;

/// <summary>A screen resolution as stored in the options: "1920,1080,60" (width, height, refresh rate).</summary>
public readonly struct ResolutionWrapper(DisplayMode resolution)
{
    public readonly DisplayMode resolution = resolution;

    public ResolutionWrapper(int width, int height, int refreshRate) : this(new DisplayMode(width, height, refreshRate))
    {
    }

    public ResolutionWrapper(string? text) : this(FromString(text))
    {
    }

    public static implicit operator DisplayMode(ResolutionWrapper wrapper) => wrapper.resolution;

    /// <summary>Parses a resolution. Returns all zeros if the text is invalid.</summary>
    public static DisplayMode FromString(string? text)
    {
        // Null becomes an empty string, which splits into a single part and so fails the length
        // check below. Spaces go first, so "1920, 1080, 60" also parses.
        var parts = (text ?? "").Replace(" ", "", StringComparison.Ordinal).Split(',');
        return parts.Length == 3 && TryParse(parts[0], out var width) && TryParse(parts[1], out var height)
            && TryParse(parts[2], out var refreshRate)
            ? new DisplayMode(width, height, refreshRate)
            : default;
    }

    /// <summary>
    /// Rounds the refresh rate because TryParse accepts no decimal point: 59.94 is written as 60,
    /// which FromString can read back.
    /// </summary>
    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{resolution.Width},{resolution.Height},{MathF.Round(resolution.RefreshRate)}");

    /// <summary>
    /// Accepts digits with an optional leading sign, whatever the device's region, so "-5" parses
    /// but "60.0" doesn't.
    /// </summary>
    private static bool TryParse(string text, out int number) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);
}
