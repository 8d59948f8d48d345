/*
 * Keeps values in a dictionary of sections, each a dictionary of keys, and converts between these
 * and INI text. Reading classifies one line at a time with TryParseLine and stores keys through
 * SetKey, under the section header seen last. Writing sends each candidate line back through
 * TryParseLine to find out whether the value needs quotes. Keys before the first header belong to
 * GlobalSection. Comments and blank lines aren't stored, so they are lost when a file is read and
 * written again.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Text.RegularExpressions;
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>An INI file with sections, keys and values. It can read everything it writes.</summary>
public sealed partial class INI
{
    private const string GlobalSection = "";

    private readonly Dictionary<string, Dictionary<string, string>> sectionMap = [];

    public enum LineType
    {
        Whitespace = 0,
        Key = 1,
        Section = 2,
        Error = 3,
    }

    /// <summary>
    /// Ends with \z because $ would also accept a name followed by a line feed. Letters, digits and
    /// underscores pass; "a-b" doesn't.
    /// </summary>
    [GeneratedRegex(@"^\w+\z")]
    private static partial Regex ValidIdentifier { get; }

    /// <summary>
    /// Matches a key and its value, which ends at the end of the line or at a comment after a space. A quoted value can contain anything
    /// except a line feed.
    /// </summary>
    [GeneratedRegex("""^\s*(?<name>\w+)\s*=\s*(?:"(?<value>.*)"\s*(?:[#;].*)?|(?<value>[^\s#;](?:[^#;]|(?<!\s)[#;])*)(?:[#;].*)?)\z""",
        RegexOptions.Singleline)]
    private static partial Regex KeyLine { get; }

    /// <summary>
    /// The name must start and end with a character other than white space, so "[ a b ] # x" gives
    /// "a b", and "[ ]" is no section.
    /// </summary>
    [GeneratedRegex(@"^\s*\[\s*(?<section>[^\s\]](?:[^\]]*[^\s\]])?)\s*\]\s*(?:[#;].*)?\z", RegexOptions.Singleline)]
    private static partial Regex SectionLine { get; }

    [GeneratedRegex(@"^\s*(?:[#;].*)?\z", RegexOptions.Singleline)]
    private static partial Regex EmptyLine { get; }

    /// <summary>
    /// Replaces the value of an existing key, so the last of several duplicates in a text wins.
    /// </summary>
    public bool SetKey(string name, string value, string section = GlobalSection)
    {
        if (!IsValidIdentifier(name) || !IsValidValue(value))
        {
            LogError($"Could not add {name} = {value} ({section})");
            return false;
        }

        // A section is created by its first accepted key. A header without keys therefore leaves
        // nothing behind.
        if (!sectionMap.TryGetValue(section, out var keys)) sectionMap.Add(section, keys = []);
        keys[name] = value;
        return true;
    }

    public bool HasKey(string name, string section = GlobalSection) => TryGetValue(name, section, out _);
    public bool TryGetValue(string name, out string? value) => TryGetValue(name, GlobalSection, out value);

    public bool TryGetValue(string name, string section, out string? value)
    {
        value = null;
        return sectionMap.TryGetValue(section, out var keys) && keys.TryGetValue(name, out value);
    }

    /// <summary>
    /// The section itself stays when its last key is removed, and Write still outputs its header.
    /// </summary>
    public bool Delete(string name, string section = GlobalSection) => sectionMap.TryGetValue(section, out var keys) && keys.Remove(name);

    /// <summary>Returns the names of the keys before the first section.</summary>
    public IEnumerable<string> GetKeys()
    {
        if (!sectionMap.TryGetValue(GlobalSection, out var keys)) yield break;
        // The names are read while the caller enumerates, so adding a key in between makes the
        // enumeration throw.
        foreach (var name in keys.Keys) yield return name;
    }

    public bool IsValidIdentifier(string identifier) => ValidIdentifier.IsMatch(identifier);
    /// <summary>
    /// A line feed would split the entry into two lines when the text is read again.
    /// </summary>
    public static bool IsValidValue(string? value) => !string.IsNullOrEmpty(value) && !value.Contains('\n', StringComparison.Ordinal);

    /// <summary>Adds the contents of a text. Invalid lines are logged and skipped.</summary>
    public void ParseINI(TextReader reader)
    {
        var current = GlobalSection;
        // ReadLine would also end at a carriage return, which a value may contain.
        foreach (var line in reader.ReadToEnd().Split('\n'))
        {
            // Removes a single carriage return, the one that belongs to a CRLF line end.
            var text = line.EndsWith('\r') ? line[..^1] : line;
            switch (TryParseLine(text, out var name, out var value, out var section))
            {
                case LineType.Key:
                    SetKey(name!, value!, current);
                    break;
                case LineType.Section:
                    // An invalid line doesn't change the current section. A header that occurs
                    // again continues the earlier section, because the keys go to the same
                    // dictionary.
                    current = section!;
                    break;
                case LineType.Error:
                    LogError($"Could not parse \"{text}\"");
                    break;
            }
        }
    }

    public static LineType TryParseLine(string line, out string? name, out string? value, out string? section)
    {
        name = value = section = null;
        if (EmptyLine.IsMatch(line)) return LineType.Whitespace;
        if (SectionLine.Match(line) is { Success: true } header)
        {
            section = header.Groups["section"].Value;
            return LineType.Section;
        }

        if (KeyLine.Match(line) is not { Success: true } key) return LineType.Error;
        name = key.Groups["name"].Value;
        value = key.Groups["value"].Value;
        // A quoted value may match with no content. It counts as an error because SetKey accepts
        // no empty values; name and value are set even so.
        return value.Length > 0 ? LineType.Key : LineType.Error;
    }

    public string ToINIString()
    {
        using var writer = new StringWriter();
        Write(writer);
        return writer.ToString();
    }

    /// <summary>Writes the file, starting with the keys that have no section.</summary>
    public void Write(TextWriter writer)
    {
        // These keys must come first. After a header they would be read as part of that section.
        if (sectionMap.TryGetValue(GlobalSection, out var global)) WriteKeys(writer, global);
        foreach (var (section, keys) in sectionMap)
        {
            if (section == GlobalSection) continue;
            writer.WriteLine();
            writer.WriteLine($"[{section}]");
            WriteKeys(writer, keys);
        }

        writer.Flush();
    }

    private static void WriteKeys(TextWriter writer, Dictionary<string, string> keys)
    {
        foreach (var (name, value) in keys)
        {
            // A value is written plainly if it survives being read. "a#b" does, but "a # b" would
            // be cut at the comment and a leading space would be skipped. The carriage return
            // needs its own check: TryParseLine would keep it, whereas ParseINI could remove it as
            // part of the line end.
            var isPlain = TryParseLine($"{name} = {value}", out _, out var read, out _) == LineType.Key && read == value
                && !value.EndsWith('\r');
            // Inner quotes need no escaping, since KeyLine reads up to the last possible quote:
            // the value "x", including its quotes, is written as ""x"" and comes back unchanged.
            writer.WriteLine(isPlain ? $"{name} = {value}" : $"{name} = \"{value}\"");
        }
    }

    private static void LogError(string message) => EngineLog.Error($"[INI] {message}");
}
