using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Engine;

namespace Vimbrel.Content;

/// <summary>The sounds that are described in "effects.txt", by name.</summary>
internal static partial class WrittenSounds
{
    private static readonly ConcurrentDictionary<string, bool> Loops = new(StringComparer.Ordinal);
    private static readonly Lazy<Dictionary<string, AudioClip[]>> Played = new(Play);

    public static IEnumerable<AudioClip> All => Played.Value.Values.SelectMany(static takes => takes);

    public static AudioClip[] Get(string name) =>
        Played.Value.TryGetValue(name, out var takes)
            ? takes : throw new KeyNotFoundException(
                $"Unknown sound: \"{name}\". Sounds are defined in content/kit/sounds/effects/effects.txt.");

    public static bool IsLoop(string name) => Loops.ContainsKey(name);

    private static Dictionary<string, AudioClip[]> Play()
    {
        using var stream = typeof(WrittenSounds).Assembly.GetManifestResourceStream("sounds/effects.txt")!;
        var lines = new StreamReader(stream).ReadToEnd()
            .Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        return Recordings.PlayAll(lines.Where(static line => line[0] != '#'), Play)
            .ToDictionary(static sound => sound.Name, static sound => sound.Takes, StringComparer.Ordinal);
    }

    private static (string Name, AudioClip[] Takes) Play(string line)
    {
        if (Entry.Match(line) is not { Success: true } found)
            throw new InvalidDataException($"effects.txt: invalid line \"{line}\". The first line of the file describes the columns.");
        var name = found.Groups["name"].Value;
        var loudness = float.Parse(found.Groups["loudness"].Value, CultureInfo.InvariantCulture);
        var recipe = found.Groups["recipe"].Value;
        if (found.Groups["takes"].Value == "loop")
        {
            Loops[name] = true;
            return (name, Recordings.Recall(name, $"{Recordings.EffectsInCode} {line}", () =>
                [Sounds.Master(name, Recipe.PlayRound(recipe, new Chance(NameHash.Of(recipe))).OnStage(), loudness)]));
        }

        var count = int.Parse(found.Groups["takes"].Value, CultureInfo.InvariantCulture);
        return (name, Recordings.Recall(name, line, () => PlayTakes(name, recipe, count, loudness)));
    }

    private static AudioClip[] PlayTakes(string name, string recipe, int count, float loudness)
    {
        var takes = new AudioClip[count];
        for (var take = 0; take < takes.Length; take++)
        {
            var sound = Recipe.Play(recipe, take, new Chance(take * 31 + NameHash.Of(recipe)));
            takes[take] = Sounds.Master(takes.Length > 1 ? $"{name}{take + 1}" : name,
                Tape.OnStage(sound), loudness);
        }

        return takes;
    }

    [GeneratedRegex(@"^(?<name>\w+) (?<takes>loop|\d+) (?<loudness>[\d.]+) (?<recipe>.+?)(  -- .*)?$",
        RegexOptions.ExplicitCapture | RegexOptions.CultureInvariant)]
    private static partial Regex Entry { get; }
}
