using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Synthesizes the background sounds of the locations in "beds.txt", such as wind, water and crickets, as seamless loops.
/// </summary>
internal static partial class Beds
{
    /// <summary>Loudness of the background sounds in LUFS, far below the music.</summary>
    private const double Loudness = -35;

    private static readonly ConcurrentDictionary<string, AudioClip> Played = new(StringComparer.Ordinal);
    private static readonly Lazy<Dictionary<string, string>> Lines = new(Read);

    public static AudioClip Get(string place) => Played.GetOrAdd(place, static place =>
        Lines.Value.TryGetValue(place, out var line)
            ? Recordings.Recall($"{place}Bed", line, () => [Vorbis.Pack($"{place}Bed", Play(line))])[0]
        : throw new KeyNotFoundException(
            $"Unknown ambient sound: \"{place}\". Ambient sounds are defined in content/kit/sounds/effects/beds.txt."));

    private static Dictionary<string, string> Read()
    {
        using var stream = typeof(Beds).Assembly.GetManifestResourceStream("sounds/beds.txt")!;
        return Score.LinesOf(new StreamReader(stream).ReadToEnd()).Where(static line => line.Length > 0)
            .Select(static line => line.Split(' ', 2, StringSplitOptions.TrimEntries))
            .ToDictionary(static words => words[0], static words => words[1], StringComparer.Ordinal);
    }

    private static Tape Play(string line)
    {
        var words = line.Split(' ', 2, StringSplitOptions.TrimEntries);
        var seconds = Written.Number(words[0]);
        var tape = new Tape(seconds, stereo: true, loops: true);
        var chance = new Chance(words[1].Length);
        foreach (Match part in Part.Matches(words[1]))
        {
            if (part.Groups["times"].Success)
            {
                for (var times = Written.Whole(part.Groups["times"].Value); times > 0; times--)
                    tape.Add(Recipe.Play(part.Groups["recipe"].Value, times, chance), chance.Between(0f, (float)seconds), 1,
                        chance.Between(-0.8f, 0.8f));
            }
            else
            {
                foreach (var side in (int[])[0, 1])
                    tape.Add(Recipe.Play(part.Value, side, chance), side * seconds / 2, 1, side * 1.8 - 0.9);
            }
        }

        return tape.In(new Room(0.9), 0.12f).Louder((float)Math.Pow(10, (Loudness - Hearing.Loudness(tape)) / 20));
    }

    [GeneratedRegex(@"(?<times>\d+)x\[(?<recipe>[^]]+)\]|\S+", RegexOptions.ExplicitCapture)]
    private static partial Regex Part { get; }
}
