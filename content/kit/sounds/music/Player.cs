using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;

namespace Vimbrel.Content;

/// <summary>
/// A player in a score: an instrument from code or "players.txt", with its volume and stereo position. It is either hit, plucked or blown.
/// </summary>
internal sealed partial class Player
{
    private static readonly Lazy<Dictionary<string, Player>> All = new(static () =>
        Score.LinesOf(Score.Text("players")).Where(static line => line.Length > 0).Select(static line => new Player(line))
            .ToDictionary(static player => player.Name, StringComparer.Ordinal));

    private Player(string line)
    {
        if (Entry.Match(line) is not { Success: true } found)
            throw new InvalidDataException($"players.txt: invalid line \"{line}\". The first line of the file describes the columns.");
        var groups = found.Groups;
        Name = groups["name"].Value;
        (Volume, Place) = (Written.Number(groups["volume"].Value), Written.Number(groups["place"].Value));
        IsPair = groups["twice"].Success;
        Lowest = groups["lowest"].Success ? Tune.Key(groups["lowest"].Value) : Tune.Key("G3");
        if (groups["recipe"].Value is { Length: > 0 } recipe) Equip(recipe);
        else TakeFromTheKit();
    }

    public string Name { get; }
    public double Volume { get; }

    /// <summary>Stereo position, from -1 (left) to 1 (right).</summary>
    public double Place { get; }

    /// <summary>The lowest key of the player's chords.</summary>
    public int Lowest { get; }

    /// <summary>Whether two players with different random variations play on the left and right, for a wider sound.</summary>
    public bool IsPair { get; }

    public Func<double, Chance, float[]>? Strike { get; private set; }
    public Func<int, double, double, Chance, float[]>? Pluck { get; private set; }
    public ISinger? Singer { get; private set; }

    /// <summary>Silence in seconds between the notes of a blown or bowed instrument.</summary>
    public double Detached { get; private set; } = 0.035;

    /// <summary>Whether the player always plays exactly on the beat. This is necessary for the sounds to which enemies react.</summary>
    public bool IsExact => Name is "Box" or "Big" or "High" or "Tick" or "Tock";

    /// <summary>Whether the instrument plays bass lines, which consist of the roots and fifths of the chords.</summary>
    public bool IsDeep => Name is "Bass" or "Horn" or "Pizz";

    public static Player Of(string name) =>
        All.Value.GetValueOrDefault(name)
            ?? throw new InvalidDataException($"Unknown instrument in a piece of music: \"{name}\". Add it to players.txt.");

    private void Equip(string recipe)
    {
        // A recipe is, for example, "low 1 .8 .6 air .07" or "body 430:5 980:3": names that are followed by their values.
        var words = recipe.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Contains("bow")) Singer = new Bow { Tremble = One("tremble", 20) };
        else if (words.Contains("low"))
        {
            Singer = new Reed
            {
                Low = Partials("low"), High = Partials("high"), Pair = One("apart", 0), Vibrato = One("vibrato", 0),
                Air = (float)One("air", 0.05), Top = One("top", 6500), Attack = (float)One("attack", 0.0035),
                Bloom = (float)One("bloom", 0.004), Puff = (float)One("puff", 0),
            };
            Detached = One("detached", Detached);
        }
        else if (words.Contains("ringing"))
        {
            Pluck = new PluckedString
            {
                Ringing = One("ringing", 1), Dullness = One("dullness", 0.3), Softness = One("softness", 0.0004), Place = One("place", 0.2),
                Body = [.. Groups("body").Select(static peak => (peak[0], peak[1]))],
                Wood = [.. Groups("wood").Select(static way => (int)way[0])],
            }.Play;
        }
        else if (words.Contains("rods"))
        {
            var rods = Groups("rods");
            Pluck = (key, _, strength, chance) => Rods(rods, key, strength, chance);
        }
        else if (words is ["skin", var height, var end, .. var rest])
        {
            var (tone, length, blow) = (Written.Number(height), Written.Number(end), string.Join(' ', rest));
            Strike = (strength, chance) => Skin(tone, length, strength, chance).Add(Struck(blow, strength, chance)).Rounded();
        }
        else Strike = (strength, chance) => Struck(recipe, strength, chance);

        double[][] Groups(string name) =>
            [.. words.SkipWhile(word => word != name).Skip(1).TakeWhile(static word => !char.IsLetter(word[0]))
                .Select(static word => Array.ConvertAll(word.Split(':'), Written.Number))];
        double One(string name, double other) => Groups(name) is [[var value], ..] ? value : other;
        float[] Partials(string name) => [.. Groups(name).Select(static group => (float)group[0])];
    }

    private void TakeFromTheKit()
    {
        Strike = Name switch
        {
            "Box" => Percussion.Box,
            "Snare" => Percussion.Snare,
            "Tap" => Percussion.Tap,
            "Shaker" => Percussion.Shaker,
            "Tin" => Percussion.Tin,
            "Triangle" => Percussion.Triangle,
            "Sweep" => static (strength, chance) => Percussion.Sweep(strength, 0.3, chance),
            "High" => static (strength, chance) => Percussion.Wood(1175, strength, chance),
            _ => null,
        };
        Pluck = Name switch
        {
            "Bass" => Instruments.Bass.Play,
            "Guitar" => Instruments.Guitar.Play,
            "Mandolin" => Instruments.Mandolin.Play,
            "Toy" => static (key, _, strength, chance) => ToyPiano.Play(key, strength, chance),
            _ => null,
        };
        Singer = Name switch { "Pipe" => Instruments.Pipe, "Squeeze" => Instruments.SqueezeBox, _ => null };
        if (Strike is null && Pluck is null && Singer is null)
            throw new InvalidDataException($"The instrument {Name} has no sound. Describe its sound in players.txt or Player.cs.");
    }

    private static float[] Struck(string recipe, double strength, Chance chance)
    {
        var sound = Recipe.Play(recipe, 0, chance);
        foreach (ref var sample in sound.AsSpan()) sample *= (float)strength;
        return sound;
    }

    /// <summary>Sound of thin steel rods. Each rod has a frequency relative to the note, a duration in seconds and a volume.</summary>
    private static float[] Rods(double[][] rods, int key, double strength, Chance chance)
    {
        var height = Tune.Frequency(key) * chance.About(0.0006f);
        var length = Math.Pow(1046 / height, 0.4);
        var sound = Sounding.Stretch(2.4 * length);
        foreach (var rod in rods) sound.Ring(height * rod[0], rod[1] * length, rod[2] * strength);
        return sound.Hiss(chance, 8800, 0.8, 0.0002, 0.006, 0.05 * strength);
    }

    /// <summary>Sound of a hit on a large drum, whose pitch falls while the sound fades.</summary>
    private static float[] Skin(double height, double end, double strength, Chance chance)
    {
        var sound = Sounding.Stretch(0.6);
        double phase = 0, pitch = height * chance.About(0.02f);
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (double)i / Tape.Rate;
            phase += pitch * (1 + 1.6 * Math.Exp(-time / 0.02)) / Tape.Rate;
            sound[i] = (float)(0.8 * strength * Math.Sin(2 * Math.PI * phase) * Math.Exp(-time / end) * Math.Min(1, time / 0.001));
        }

        return sound;
    }

    [GeneratedRegex(
        @"^(?<name>\w+)\s+(?<volume>[\d.]+)@(?<place>-?[\d.]+)(?<twice>\s+twice)?(\s+from (?<lowest>[A-G][b#]?\d))?(\s+(?<recipe>.+))?$",
        RegexOptions.ExplicitCapture)]
    private static partial Regex Entry { get; }
}
