/*
 * Makes null strings easy to handle and rewrites names between naming styles. The style methods
 * differ only in the arguments they pass to ToFormat, which reads the text once and hands each
 * letter to one of two delegates, one for letters that open a word and one for the others. The
 * converters and prefix factories at the end supply these delegates. Conversions return null for
 * null.
 */
using System;
using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace QuenbyCore.Utility;

/// <summary>Handles strings that may be null and converts names between naming styles.</summary>
public static class StringExtensions
{
    public static string Safe(this string? value, string fallback = "") => value ?? fallback;
    public static bool IsNullOrEmpty([NotNullWhen(false)] this string? value) => string.IsNullOrEmpty(value);
    public static bool IsNullOrWhiteSpace([NotNullWhen(false)] this string? value) => string.IsNullOrWhiteSpace(value);
    /// <summary>
    /// A null value contains nothing, so the result is false even for an empty subString.
    /// </summary>
    public static bool ContainsNoCase(this string? value, string subString) =>
        value?.Contains(subString, StringComparison.InvariantCultureIgnoreCase) ?? false;

    [return: NotNullIfNotNull(nameof(value))]
    public static string? Capitalize(this string? value)
    {
        // For null, the comparison with value?.Length is false, so the loop is skipped and null is
        // returned.
        for (var i = 0; i < value?.Length; i++)
        {
            if (!char.IsLetter(value[i])) continue;
            // Only the first letter changes, wherever it stands: "1st" becomes "1St". Text that
            // already has a capital there is returned as the same instance.
            return char.IsUpper(value[i]) ? value : $"{value.AsSpan(0, i)}{char.ToUpperInvariant(value[i])}{value.AsSpan(i + 1)}";
        }

        return value;
    }

    [return: NotNullIfNotNull(nameof(value))]
    public static string? ToPascalCase(this string? value) => ToFormat(value, true, ToUpper, ToLower);

    [return: NotNullIfNotNull(nameof(value))]
    public static string? ToCamelCase(this string? value) => ToFormat(value, false, ToUpper, ToLower);

    /// <summary>
    /// The first letter goes through the delegate without a prefix, so no separator leads the
    /// result: "maxSpeed" with "_" gives "MAX_SPEED".
    /// </summary>
    [return: NotNullIfNotNull(nameof(value))]
    public static string? ToSeparatedUpper(this string? value, string separator) =>
        ToFormat(value, false, GetPrefixToUpper(separator), ToUpper);

    [return: NotNullIfNotNull(nameof(value))]
    public static string? ToSeparatedLower(this string? value, string separator) =>
        ToFormat(value, false, GetPrefixToLower(separator), ToLower);

    [return: NotNullIfNotNull(nameof(value))]
    public static string? ToSeparated(this string? value, string separator) => ToFormat(value, false, GetPrefixer(separator), Identity);

    /// <summary>
    /// Converts a name word by word. A word starts after each character that isn't a letter, and at each capital letter after a lower-case
    /// one. Only letters and digits are kept.
    /// </summary>
    [return: NotNullIfNotNull(nameof(value))]
    public static string? ToFormat(this string? value, bool isFirstSplitLetter, Func<char, string> toSplitLetter,
        Func<char, string> toNonSplitLetter)
    {
        if (value is null) return null;
        var text = new StringBuilder(value.Length);
        var beginsWord = isFirstSplitLetter;
        bool seenLetter = false, afterUpper = false;
        foreach (var c in value)
        {
            if (!char.IsLetter(c))
            {
                // Digits use the delegate for non-opening letters, so they never get a separator
                // in front.
                if (char.IsDigit(c)) text.Append(toNonSplitLetter(c));
                // Characters before the first letter don't open a word, so "_name" in camel case
                // is "name", not "Name".
                beginsWord |= seenLetter;
                continue;
            }

            var isUpper = char.IsUpper(c);
            // A run of capitals counts as one word: in Pascal case, "maxHTTPValue2x" becomes
            // "MaxHttpvalue2X".
            text.Append(beginsWord || (seenLetter && !afterUpper && isUpper) ? toSplitLetter(c) : toNonSplitLetter(c));
            beginsWord = false;
            seenLetter = true;
            afterUpper = isUpper;
        }

        return text.ToString();
    }

    public static string ToUpper(char c) => char.ToUpperInvariant(c).ToString();
    public static string ToLower(char c) => char.ToLowerInvariant(c).ToString();
    public static string Identity(char c) => c.ToString();
    public static Func<char, string> GetPrefixToUpper(string prefix) => c => prefix + ToUpper(c);
    public static Func<char, string> GetPrefixToLower(string prefix) => c => prefix + ToLower(c);
    public static Func<char, string> GetPrefixer(string prefix) => c => prefix + c;
}
