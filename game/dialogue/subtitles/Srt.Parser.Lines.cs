/*
 * Recognises single lines of a subtitle file for ParseEntryGroup and ParseSrtEntry, which decide
 * what kind of line to expect. The single-line parsers start at index 0, skip leading white space,
 * move a local position through the character helpers and fail if anything follows the value. The
 * overloads that take an array use the same pattern with a line index as the position.
 */
using System;
using System.Diagnostics.CodeAnalysis;

public static partial class Srt
{
    public static partial class Parser
    {
        public static bool IsWhiteSpace(string? line) => string.IsNullOrWhiteSpace(line);

        /// <summary>
        /// Leaves the index at lines.Length if only blank lines remain, so callers must check it
        /// before reading a line.
        /// </summary>
        public static void EatWhiteSpace(string[] lines, ref int at)
        {
            while (at < lines.Length && IsWhiteSpace(lines[at])) at++;
        }

        public static bool HasRemainingCharacters(string[] lines, int at)
        {
            // The index is passed by value, so the caller's position stays where it was.
            EatWhiteSpace(lines, ref at);
            return at < lines.Length;
        }

        public static bool ParseIdentifier(string line, [NotNullWhen(true)] out string? identifier)
        {
            var at = 0;
            EatWhiteSpace(line, ref at);
            return ParseIdentifier(line, ref at, out identifier) && !HasRemainingCharacters(line, at);
        }

        public static bool ParseInteger(string line, out int value)
        {
            var at = 0;
            EatWhiteSpace(line, ref at);
            return ParseInteger(line, ref at, out value) && !HasRemainingCharacters(line, at);
        }

        /// <summary>
        /// Parses a start time, optionally followed by an arrow and an end time. Returns false if the line contains anything else.
        /// </summary>
        public static bool ParseTimeRange(string line, out TimeSpan from, out TimeSpan? to)
        {
            to = null;
            var at = 0;
            EatWhiteSpace(line, ref at);
            if (!ParseTimeSpan(line, ref at, out from))
            {
                ExpectedTimeSpan();
                return false;
            }

            EatWhiteSpace(line, ref at);
            // A start time alone is valid and leaves the end null, which ParseSrtEntry carries
            // into the entry.
            if (!HasRemainingCharacters(line, at)) return true;
            if (!Eat(line, ref at, "-->"))
            {
                Expected("-->");
                return false;
            }

            EatWhiteSpace(line, ref at);
            if (!ParseTimeSpan(line, ref at, out var end))
            {
                ExpectedTimeSpan();
                return false;
            }

            to = end;
            return !HasRemainingCharacters(line, at);
        }

        /// <summary>Parses the name of an event in square brackets. Returns false if the line contains anything else.</summary>
        public static bool ParseEvent(string line, out DialogueEvent dialogueEvent)
        {
            dialogueEvent = default;
            var at = 0;
            EatWhiteSpace(line, ref at);
            // An unknown event name also gives false, and ParseSrtEntry then keeps the line as
            // ordinary text.
            return Eat(line, ref at, EVENT_BEGIN) && ParseIdentifier(line, ref at, out var name)
                && DialogueEventUtility.TryParse(name, out dialogueEvent)
                && Eat(line, ref at, EVENT_END) && !HasRemainingCharacters(line, at);
        }
    }
}
