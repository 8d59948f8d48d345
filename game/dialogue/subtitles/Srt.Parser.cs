using System.Collections.Generic;
using System.IO;

public static partial class Srt
{
    /// <summary>
    /// Parses subtitle files. An error makes the whole file invalid, because a clip with half of its timed events would be worse than one
    /// without any.
    /// </summary>
    public static partial class Parser
    {
        /// <summary>If the file is invalid, logs the line with the error and returns null.</summary>
        public static EntryGroup? ReadGroup(string name, string text) => ReadGroup(name, new StringReader(text));

        public static EntryGroup? ReadGroup(string name, TextReader reader)
        {
            var lines = new List<string>();
            while (reader.ReadLine() is { } line) lines.Add(line);
            return ReadGroup(name, lines.ToArray());
        }

        public static EntryGroup? ReadGroup(string name, string[] lines) => ParseEntryGroup(name, lines, out var group) ? group : null;

        public static bool ParseEntryGroup(string name, string[] lines, out EntryGroup? group)
        {
            var entries = new List<Entry>();
            group = null;
            for (var at = 0; ;)
            {
                EatWhiteSpace(lines, ref at);

                // A word instead of a number marks the end of the entries; only notes follow.
                if (at >= lines.Length || ParseIdentifier(lines[at], out _)) break;
                if (!ParseSrtEntry(lines, ref at, out var entry))
                {
                    LogError("Error parsing entry line: {0} from {1}", at + 1, name);
                    return false;
                }

                entries.Add(entry);
            }

            group = new EntryGroup(name, entries);
            return true;
        }

        /// <summary>
        /// Parses an entry: a number, the times, and the lines up to a blank one. The first line belongs to the entry even if it is blank.
        /// </summary>
        public static bool ParseSrtEntry(string[] lines, ref int at, out Entry entry)
        {
            entry = default;
            var line = at;
            if (!ParseInteger(lines[line], out var index))
            {
                LogError("Error parsing integer at line: {0}", line + 1);
                return false;
            }

            if (lines.Length < line + 3)
            {
                ArgumentsOutOfRange();
                return false;
            }

            if (!ParseTimeRange(lines[++line], out var from, out var to))
            {
                LogError("Error parsing time range at line: {0}", line + 1);
                return false;
            }

            var strings = new List<string>();
            var events = new List<DialogueEvent>();
            line++;
            do
            {
                if (ParseEvent(lines[line], out var dialogueEvent)) events.Add(dialogueEvent);
                else strings.Add(lines[line]);
            }
            while (++line < lines.Length && !IsWhiteSpace(lines[line]));

            at = line;
            entry = new Entry(index, (float)from.TotalSeconds, (float?)to?.TotalSeconds, strings, events);
            return true;
        }

        public static void LogError(string format, params object?[] args) => Log.ErrorNoContext(format, args);
        public static void LogWarning(string format, params object?[] args) => Log.WarningNoContext(format, args);
        public static void Expected(string format, params object?[] args) => LogError("Expected " + format, args);
        public static void ExpectedTimeSpan() => Expected("timespan");
        public static void ExpectedEndOfLine() => Expected("eof");
        public static void ArgumentsOutOfRange() => LogError("Arguments are out of range.");
    }
}
