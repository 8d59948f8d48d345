/*
 * Parses opening and closing formatting tags inside a line and turns colour names or hexadecimal
 * digits into colours. An opening tag yields its name, which is later passed to
 * ParseSrtSubStringEndXml to match the closing tag. Both tag parsers work on a copy of the
 * position and store it only on success, so after a failure the caller can read the same
 * characters as plain text.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Engine;

public static partial class Srt
{
    // Parses formatting tags, for tools that import subtitles. The game's own files contain only IDs of texts.
    public static partial class Parser
    {
        public const string FONT_TAG = "font";
        public const string BOLD_TAG = "b";
        public const string ITALIC_TAG = "i";
        public const string UNDERLINED_TAG = "u";

        /// <summary>
        /// Keys are compared by exact case: "Red" isn't found here, and as it lacks a "#",
        /// ParseColor logs a warning and returns null.
        /// </summary>
        public static readonly Dictionary<string, Color> COLORS = new(StringComparer.Ordinal)
        {
            ["black"] = new Color(0f, 0f, 0f),
            ["blue"] = new Color(0f, 0f, 1f),
            ["clear"] = new Color(0f, 0f, 0f, 0f),
            ["cyan"] = new Color(0f, 1f, 1f),
            ["gray"] = new Color(0.5f, 0.5f, 0.5f),
            ["green"] = new Color(0f, 1f, 0f),
            ["grey"] = new Color(0.5f, 0.5f, 0.5f),
            ["magenta"] = new Color(1f, 0f, 1f),
            ["red"] = new Color(1f, 0f, 0f),
            ["white"] = new Color(1f, 1f, 1f),
            ["yellow"] = new Color(1f, 0.92156863f, 0.015686275f),
        };

        /// <summary>Parses an opening tag and adds its formatting. Returns false if there is no valid tag.</summary>
        public static bool ParseSrtSubStringBeginXml(
            string line, ref int at, [NotNullWhen(true)] out string? tag, ref bool isBold, ref bool isItalic, ref bool isUnderlined,
            ref Color? color)
        {
            tag = null;
            var next = at;
            if (!Eat(line, ref next, XML_BEGIN)) return false;
            EatWhiteSpace(line, ref next);
            if (!ParseIdentifier(line, ref next, out var name)) return false;
            string? colorName = null;
            // A font tag without a quoted color attribute is rejected as a whole.
            if (name == FONT_TAG && !ParseFontColor(line, ref next, out colorName)) return false;
            if (name is not (BOLD_TAG or ITALIC_TAG or UNDERLINED_TAG or FONT_TAG)) return false;
            EatWhiteSpace(line, ref next);
            if (!Eat(line, ref next, XML_END)) return false;

            // Nothing passed by reference changes before this point. The flags are combined with
            // their old values, so an italic tag inside bold text leaves bold switched on.
            isBold |= name == BOLD_TAG;
            isItalic |= name == ITALIC_TAG;
            isUnderlined |= name == UNDERLINED_TAG;
            // An unknown colour doesn't reject the tag; it replaces the current colour with null.
            if (name == FONT_TAG) color = ParseColor(colorName);
            tag = name;
            at = next;
            return true;
        }

        public static bool ParseSrtSubStringEndXml(string line, ref int at, string tag)
        {
            var next = at;
            if (!Eat(line, ref next, XML_BEGIN) || !Eat(line, ref next, '/')) return false;
            EatWhiteSpace(line, ref next);
            // This matches only the start of a longer name, but the check for the closing bracket
            // then rejects it: with tag "b", a name "bx" fails at the "x".
            if (!Eat(line, ref next, tag)) return false;
            EatWhiteSpace(line, ref next);
            if (!Eat(line, ref next, XML_END)) return false;
            at = next;
            return true;
        }

        /// <summary>Parses the name of a colour, or hexadecimal digits after a "#".</summary>
        public static Color? ParseColor(string? text)
        {
            if (text is null) return null;
            if (COLORS.TryGetValue(text, out var known)) return known;
            byte red = 0, green = 0, blue = 0, alpha = byte.MaxValue;
            // The length is tested first, so the digits can be read without leaving the string.
            // "#FF8000" gives 255, 128 and 0 with full alpha. Alpha is read only from nine
            // characters on; with eight, the last one is ignored.
            if (text.Length < 7 || text[0] != '#' || !IsByte(1, out red) || !IsByte(3, out green) || !IsByte(5, out blue)
                || (text.Length > 8 && !IsByte(7, out alpha)))
            {
                LogWarning("Could not parse color {0}", text);
                return null;
            }

            // Other lengths still produce a colour from the digits that were read; only the
            // warning tells them apart.
            if (text.Length is not (7 or 9)) LogWarning("Color {0} is in an incorrect format", text);
            return new Color(red / 255f, green / 255f, blue / 255f, alpha / 255f);

            bool IsByte(int from, out byte value) =>
                byte.TryParse(text.AsSpan(from, 2), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out value);
        }

        /// <summary>Always returns true and an empty ID, because subtitle files refer to texts by name.</summary>
        public static bool ParseLocalizationId(string line, out LocalizationID id)
        {
            id = default;
            return true;
        }

        /// <summary>
        /// Moves the position even on failure, so callers must pass one they can discard.
        /// </summary>
        private static bool ParseFontColor(string line, ref int at, [NotNullWhen(true)] out string? color)
        {
            color = null;
            EatWhiteSpace(line, ref at);
            if (!Eat(line, ref at, "color")) return false;
            EatWhiteSpace(line, ref at);
            if (!Eat(line, ref at, '=')) return false;
            EatWhiteSpace(line, ref at);
            return Eat(line, ref at, '"') && ParseIdentifier(line, ref at, out color) && Eat(line, ref at, '"');
        }
    }
}
