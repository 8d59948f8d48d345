using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;

namespace Vimbrel.Content;

/// <summary>
/// Synthesizes sounds from their descriptions in effects.txt, such as "R210,.05,.3 H1300,.6,.0004,.04,.4@.02 !". Each part starts with a
/// letter and its parameters. The number after "@" is the start time in seconds.
/// <list type="bullet">
/// <item>R: a ringing tone. Frequency in hertz, duration in seconds, volume.</item>
/// <item>H: a burst of noise. Frequency in hertz, filter quality, seconds until the maximum, seconds of fading, volume.</item>
/// <item>K: crackling. Frequency in hertz, number of cracks, duration in seconds, volume.</item>
/// <item>U: a rush of air. Duration in seconds, filter quality, volume, and a changing frequency such as 300&gt;2100&gt;700.</item>
/// <item>W: wood. Frequency in hertz, volume. N: tin. Volume. T, G, B: toy piano, guitar, bell. Note, volume.</item>
/// <item>V: a voice. Pitch in hertz, smallness, roughness, duration in seconds, changing relative pitch, vowels.</item>
/// <item>!: softens the loudest peaks of the whole sound.</item>
/// </list>
/// </summary>
internal static class Recipe
{
    /// <summary>Maximum relative deviation of the pitch between takes.</summary>
    private const float Stray = 0.04f;

    public static float[] Play(string recipe, int take, Chance chance)
    {
        var parts = Read(recipe, take, chance, out var length);
        var sound = Sounding.Stretch(length + 0.04);
        foreach (var (part, at, _) in parts) sound.Add(part, at);
        return recipe.EndsWith('!') ? sound.Rounded() : sound;
    }

    /// <summary>
    /// Synthesizes a loop. Sounds that ring beyond the end continue at the beginning. Rushes of air are played twice, half a loop apart, to
    /// hide the seam.
    /// </summary>
    public static Tape PlayRound(string recipe, Chance chance)
    {
        var parts = Read(recipe, 0, chance, out var length);
        var tape = new Tape(length, loops: true);
        foreach (var (part, at, isRush) in parts)
        {
            tape.Add(part, at);
            if (isRush) tape.Add(part, (at + length * 0.5) % length);
        }

        return tape;
    }

    private static List<(float[] Sound, double At, bool IsRush)> Read(string recipe, int take, Chance chance, out double length)
    {
        var parts = new List<(float[], double, bool)>();
        // The first take has the exact pitches. In every other take, the pitches of all wood and voice sounds are multiplied by the same
        // random factor, so that they stay in tune with each other.
        var higher = take == 0 ? 1 : chance.About(Stray);
        length = 0.1;
        foreach (var word in recipe.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word == "!") continue;
            var cut = word[1..].Split('@');
            var at = cut.Length > 1 ? Written.Number(cut[1]) : 0;
            var (seconds, sound) = Make(word[0], cut[0].Split(','), take, higher, chance);
            parts.Add((sound, at, word[0] == 'U'));
            length = Math.Max(length, at + seconds);
        }

        return parts;
    }

    private static (double Seconds, float[] Sound) Make(char player, string[] said, int take, double higher, Chance chance)
    {
        var n = said.Select(static text => double.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0).ToArray();
        return player switch
        {
            'R' => (n[1], Sounding.Stretch(n[1] * 3 + 0.04).Ring(n[0] * chance.About(Stray), n[1], n[2])),
            'H' => (n[2] + n[3], Sounding.Stretch(n[2] + n[3] * 3 + 0.04).Hiss(chance, n[0], n[1], n[2], n[3], n[4])),
            'K' => (n[2] + 0.05, Sounding.Stretch(n[2] + 0.1).Crackle(chance, n[0], (int)n[1], n[2], n[3])),
            'W' => (0.14, Percussion.Wood(n[0] * higher, n[1], chance)),
            'N' => (0.45, Percussion.Tin(n[0], chance)),
            'T' => (0.9, ToyPiano.Play(NoteOf(said[0], take), n[1], chance)),
            'G' => (0.7, Instruments.Guitar.Play(NoteOf(said[0], take), 0.6, n[1], chance)),
            'B' => (0.9, Bell(Tune.Frequency(NoteOf(said[0], take)), n[1], chance)),
            'U' => (n[0], Sounding.Stretch(n[0]).Rush(chance, n[0], n[1], n[2], way => (Between(said[3], way), Math.Sin(Math.PI * way)))),
            'V' => (n[3] + 0.03, new Voice { Pitch = n[0] * higher, Smallness = n[1], Roughness = n[2] }
                .Say(chance, n[3], Between(said[4], 0), Between(said[4], 1), said[5][0], said[5][^1])),
            _ => throw new InvalidDataException($"Unknown instrument in a sound: \"{player}\". Recipe.cs lists all instruments."),
        };
    }

    /// <summary>Sound of a bell. Its pitch doesn't vary, because it plays melodies.</summary>
    private static float[] Bell(double height, double volume, Chance chance) =>
        Sounding.Stretch(1.9).Ring(height, 1.8, 0.34 * volume).Ring(height * 2, 1.1, 0.2 * volume).Ring(height * 2.4, 0.7, 0.1 * volume)
            .Ring(height * 3, 0.5, 0.08 * volume).Ring(height * 5.4, 0.2, 0.07 * volume)
            .Hiss(chance, 3800, 0.7, 0.0003, 0.02, 0.3 * volume);

    /// <summary>Returns the note of a take. Several notes, such as "F5/G5/A5", are used in turn.</summary>
    private static int NoteOf(string notes, int take)
    {
        var names = notes.Split('/');
        return Tune.Key(names[take % names.Length]);
    }

    private static double Between(string heights, double way)
    {
        var stops = Array.ConvertAll(heights.Split('>'), Written.Number);
        var place = way * (stops.Length - 1);
        var i = Math.Clamp((int)place, 0, Math.Max(stops.Length - 2, 0));
        return stops.Length == 1 ? stops[0] : stops[i] + (stops[i + 1] - stops[i]) * (place - i);
    }
}
