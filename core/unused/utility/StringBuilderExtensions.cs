/*
 * Puts the indentation in front of plain or formatted text and returns the buffer, so calls can be
 * chained. Formatting uses the invariant culture, so numbers look the same under all regional
 * settings.
 */
using System.Globalization;
using System.Text;

namespace QuenbyCore.Utility;

/// <summary>Appends indented text, with two spaces per level.</summary>
public static class StringBuilderExtensions
{
    /// <summary>
    /// Zero and negative levels add nothing; Append would throw on a negative count.
    /// </summary>
    public static StringBuilder AppendIndentation(this StringBuilder buffer, int indentation) =>
        indentation > 0 ? buffer.Append(' ', indentation * 2) : buffer;
    public static StringBuilder AppendIndented(this StringBuilder buffer, int indentation, string? value) =>
        buffer.AppendIndentation(indentation).Append(value);

    public static StringBuilder AppendIndentedFormat(this StringBuilder buffer, int indentation, string format, params object?[] args) =>
        buffer.AppendIndentation(indentation).AppendFormat(CultureInfo.InvariantCulture, format, args);

    public static StringBuilder AppendLine(this StringBuilder buffer, string format, params object?[] args) =>
        buffer.AppendFormat(CultureInfo.InvariantCulture, format, args).AppendLine();

    /// <summary>
    /// The format is parsed even without arguments, so literal braces must be doubled.
    /// </summary>
    public static StringBuilder AppendIndentedLine(this StringBuilder buffer, int indentation, string format, params object?[] args) =>
        buffer.AppendIndentation(indentation).AppendLine(format, args);
}
