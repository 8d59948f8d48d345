using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;

namespace Vimbrel.Content;

/// <summary>A piece of music from a text file in the folder "scores", whose README explains the notation.</summary>
internal sealed partial class Score
{
    private static readonly string[] Steps = ["C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"];
    private static readonly ConcurrentDictionary<string, Dictionary<string, Score>> Pages = new(StringComparer.Ordinal);

    /// <summary>The lines of all sections. A key consists of the section's letter and the line's name, such as "A tune".</summary>
    private readonly Dictionary<string, string> lines = new(StringComparer.Ordinal);

    /// <summary>Sections that repeat another section, transposed by a number of semitones.</summary>
    private readonly Dictionary<char, (char Section, int Higher)> moved = [];

    private Score? under;

    private Score(string name, double beat) => (Name, Beat) = (name, beat);

    public string Name { get; }

    /// <summary>
    /// Duration of a beat in seconds. It is a whole number of milliseconds and of samples, so that beat file and sound stay in sync.
    /// </summary>
    public double Beat { get; }

    public int BeatsInBar { get; private set; }

    /// <summary>Position of the second half of a beat, 0 to 1. Values above 0.5 swing.</summary>
    public double Swing { get; private set; } = 0.5;

    /// <summary>The order of the sections, with one letter for each.</summary>
    public string Form { get; private set; } = "";

    public double[] Levels { get; private set; } = [];

    /// <summary>Loudness of the whole piece in LUFS.</summary>
    public double Loudness { get; private set; }

    /// <summary>Whether the piece ends instead of looping.</summary>
    public bool IsOnce { get; private set; }

    public List<Part> Parts { get; } = [];

    /// <summary>The events of the beat file and their positions, such as "0 2" or "4+2:0".</summary>
    public List<(string Event, string Where)> Marks { get; } = [];

    /// <param name="page">Name of the file in the folder "scores".</param>
    public static Score Of(string page, string name) => Pages.GetOrAdd(page, static page => ReadAll(Text(page)))[name];

    public static string Text(string page)
    {
        using var stream = typeof(Score).Assembly.GetManifestResourceStream($"scores/{page}.txt")
            ?? throw new FileNotFoundException($"The file content/kit/sounds/scores/{page}.txt doesn't exist.");
        return new StreamReader(stream).ReadToEnd();
    }

    public static IEnumerable<string> LinesOf(string text) =>
        text.Split('\n', StringSplitOptions.TrimEntries).Where(static line => line is not ['#', ..]);

    public string Chords(char section)
    {
        if (Line(section, "chords") is { } own) return own;
        if (under is null) throw new InvalidDataException($"The piece {Name} has no chords for its section {section}.");
        var chords = under.Chords(section);
        var isTwiceAsFast = under.Beat * under.BeatsInBar > Beat * BeatsInBar * 1.5;
        return isTwiceAsFast
            ? string.Join(" | ", chords.Split('|').Select(static bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                .Select(static bar => $"{bar[0]} | {bar[^1]}")) : chords;
    }

    /// <summary>
    /// Returns the notes of a section's line, starting at beat 0, or null if there is none. Each phrase of four bars gets louder and softer
    /// again.
    /// </summary>
    public List<Note>? Notes(char section, string name)
    {
        if (Line(section, name) is { } line) return Tune.Read(BeatsInBar, line).ConvertAll(note => note.Breathing(4.0 * BeatsInBar));

        // If this piece has no such line, the line of the piece on which it is based is used. The notes of that line keep their original
        // speed.
        var times = under is null ? 1 : under.Beat / Beat;
        return under?.Notes(section, name)?.ConvertAll(note => note with { Beat = note.Beat * times, Beats = note.Beats * times });
    }

    /// <summary>Returns the position of a beat with swing. Whole beats don't change.</summary>
    public double Swung(double beat)
    {
        var whole = Math.Floor(beat + 1e-9);
        var part = Math.Max(0, beat - whole);
        return whole + (part < 0.5 ? part * 2 * Swing : Swing + (part - 0.5) * 2 * (1 - Swing));
    }

    /// <summary>
    /// Returns a line of a section. If the section repeats another section and has no such line itself, returns the line of the repeated
    /// section.
    /// </summary>
    private string? Line(char section, string name)
    {
        if (lines.TryGetValue($"{section} {name}", out var own)) return own;
        if (Moved(section) is var (other, higher)) return Line(other, name) is { } line ? Higher(line, higher, name == "chords") : null;
        return char.IsLower(section) ? Line(char.ToUpperInvariant(section), name) : null;
    }

    private (char Section, int Higher)? Moved(char section) => moved.TryGetValue(section, out var other) ? other : under?.Moved(section);

    private static string Higher(string line, int by, bool isChords) => isChords
        ? StepName.Replace(line, step => Steps[(Tune.Step(step.Value, out _) + by + 24) % 12])
        : KeyName.Replace(line, key => $"{Steps[(Tune.Key(key.Value) + by) % 12]}{(Tune.Key(key.Value) + by) / 12 - 1}");

    private static Dictionary<string, Score> ReadAll(string text)
    {
        var scores = new Dictionary<string, Score>(StringComparer.Ordinal);
        Score? now = null;
        foreach (var line in LinesOf(text).Where(static line => line.Length > 0))
        {
            if (Head.Match(line) is { Success: true } head)
            {
                now = new Score(head.Groups["name"].Value, Written.Whole(head.Groups["beat"].Value) / 1000.0);
                foreach (var word in line[head.Length..].Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
                    now.ReadHead(word, scores);
                scores.Add(now.Name, now);
            }
            else (now ?? throw new InvalidDataException(
                $"The line \"{line}\" belongs to no piece of music. Start one first, with a line such as \"Name: 500 ms\"."))
                .ReadLine(line);
        }

        return scores;
    }

    private void ReadHead(string word, Dictionary<string, Score> scores)
    {
        switch (word.Split(' '))
        {
            case [var beats, "in", "a", "bar"]: BeatsInBar = Written.Whole(beats); break;
            case ["swing", var part]: Swing = Written.Whole(part) / 100.0; break;
            case ["form", var form]: Form = form; break;
            case ["over", var other]: (under, Form) = (scores[other], scores[other].Form); break;
            case ["levels", .. var tenths]: Levels = [.. tenths.Select(static tenth => Written.Whole(tenth) / 10.0)]; break;
            case ["once"]: IsOnce = true; break;
            case [var loudness, "LUFS"]: Loudness = Written.Number(loudness); break;
            default: throw new InvalidDataException($"The first line of the piece {Name} contains an unknown property: \"{word}\".");
        }
    }

    private void ReadLine(string line)
    {
        if (Move.Match(line) is { Success: true } move)
        {
            moved.Add(line[0], (move.Groups["other"].Value[0], move.Groups["higher"].Success
                ? Written.Whole(move.Groups["higher"].Value) : 0));
            return;
        }

        var words = line.Split(' ', 2, StringSplitOptions.TrimEntries);
        if (Enum.TryParse<Stem>(words[0], ignoreCase: true, out var stem)) ReadParts(stem, words[1]);
        else if (words[0] == "beats")
            Marks.AddRange(words[1].Split('·', StringSplitOptions.TrimEntries).Select(static mark => mark.Split(' ', 2))
                .Select(static mark => (mark[0], mark[1])));
        else
        {
            // A line of music can be continued further down in the file, so the new text is appended to the text read before.
            var cut = words[1].Split(' ', 2, StringSplitOptions.TrimEntries);
            foreach (var section in (words[0] == "*" ? Form : words[0]).Distinct())
            {
                var key = $"{section} {cut[0]}";
                lines[key] = lines.TryGetValue(key, out var before) ? $"{before} | {cut[1]}" : cut[1];
            }
        }
    }

    /// <summary>
    /// Parses the parts of a stem, such as "AD Snare 7×..x.|..xx · Tin X...; B Foil x.x. 60%": sections, players, patterns and volumes.
    /// </summary>
    private void ReadParts(Stem stem, string text)
    {
        foreach (var group in text.Split(';', StringSplitOptions.TrimEntries))
        {
            var cut = group.Split(' ', 2, StringSplitOptions.TrimEntries);
            foreach (var part in cut[1].Split('·', StringSplitOptions.TrimEntries))
            {
                var said = part.Split(' ');
                Parts.Add(new Part(stem, cut[0] == "*" ? Form : cut[0], said[0], said[1], said.Length > 2
                    ? Written.Whole(said[2].TrimEnd('%')) / 100.0 : 1));
            }
        }
    }

    [GeneratedRegex(@"^(?<name>\w+): (?<beat>\d+) ms", RegexOptions.ExplicitCapture)] private static partial Regex Head { get; }
    [GeneratedRegex(@"^\w is (?<other>\w)( (?<higher>[+-]\d+))?$", RegexOptions.ExplicitCapture)] private static partial Regex Move { get; }
    [GeneratedRegex("[A-G][#b]?")] private static partial Regex StepName { get; }
    [GeneratedRegex(@"[A-G][#b]?\d")] private static partial Regex KeyName { get; }
}
