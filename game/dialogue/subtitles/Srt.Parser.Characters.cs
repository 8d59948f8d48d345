using System;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

public static partial class Srt
{
    // Methods that parse the next part of a line. If it isn't found, the position stays the same.
    public static partial class Parser
    {
        public const char XML_BEGIN = '<';
        public const char XML_END = '>';
        public const char EVENT_BEGIN = '[';
        public const char EVENT_END = ']';

        public static readonly char[] IDENTIFIER_CHARACTER_WHITE_LIST = ['_', '-', '.'];
        public static readonly char[] TEXT_CHARACTER_WHITE_LIST = [];

        private static readonly long MostMilliseconds = TimeSpan.MaxValue.Ticks / TimeSpan.TicksPerMillisecond;

        public static bool IsIdentifierCharacter(char character) =>
            char.IsLetterOrDigit(character) || Array.IndexOf(IDENTIFIER_CHARACTER_WHITE_LIST, character) >= 0;

        public static bool IsTextCharacter(char character) => character is not (EVENT_BEGIN or EVENT_END)
            && (char.IsLetterOrDigit(character) || char.IsPunctuation(character) || char.IsWhiteSpace(character)
                || Array.IndexOf(TEXT_CHARACTER_WHITE_LIST, character) >= 0);

        public static bool HasRemainingCharacters(string line, int at) => at < line.Length;

        public static bool Eat(string line, ref int at, char character)
        {
            if (at >= line.Length || line[at] != character) return false;
            at++;
            return true;
        }

        public static bool Eat(string line, ref int at, string text)
        {
            if (string.CompareOrdinal(line, at, text, 0, text.Length) != 0) return false;
            at += text.Length;
            return true;
        }

        public static void EatWhiteSpace(string line, ref int at)
        {
            while (at < line.Length && char.IsWhiteSpace(line[at])) at++;
        }

        public static bool ParseIdentifier(string line, ref int at, [NotNullWhen(true)] out string? identifier) =>
            ParseRun(line, ref at, IsIdentifierCharacter, out identifier, static first => !char.IsDigit(first));

        public static bool ParseText(string line, ref int at, [NotNullWhen(true)] out string? text) =>
            ParseRun(line, ref at, IsTextCharacter, out text);

        public static bool ParseInteger(string line, ref int at, out int value)
        {
            var end = at;
            while (end < line.Length && char.IsNumber(line[end])) end++;
            if (!int.TryParse(line.AsSpan(at, end - at), NumberStyles.None, CultureInfo.InvariantCulture, out value)) return false;
            at = end;
            return true;
        }

        /// <summary>
        /// Parses a time such as 00:01:30,500. Returns false if the text has another format. Minutes and seconds can exceed 59, so
        /// 00:90:00,000 is valid.
        /// </summary>
        public static bool ParseTimeSpan(string line, ref int at, out TimeSpan time)
        {
            time = default;
            var next = at;
            if (!ParseInteger(line, ref next, out var hours) || !Eat(line, ref next, ':')
                || !ParseInteger(line, ref next, out var minutes) || !Eat(line, ref next, ':')
                || !ParseInteger(line, ref next, out var seconds) || !Eat(line, ref next, ',')
                || !ParseInteger(line, ref next, out var milliseconds)) return false;
            var total = ((hours * 60L + minutes) * 60L + seconds) * 1000L + milliseconds;
            if (total > MostMilliseconds) return false;
            time = new TimeSpan(total * TimeSpan.TicksPerMillisecond);
            at = next;
            return true;
        }

        private static bool ParseRun(string line, ref int at, Predicate<char> belongs, [NotNullWhen(true)] out string? run,
            Predicate<char>? canBegin = null)
        {
            run = null;
            var end = at;
            while (end < line.Length && belongs(line[end])) end++;
            if (end == at || canBegin?.Invoke(line[at]) == false) return false;
            run = line[at..end];
            at = end;
            return true;
        }
    }
}
