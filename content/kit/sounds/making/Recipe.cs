using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;

namespace Vimbrel.Content;

/// <summary>
/// One sound as effects.txt writes it down: "R210,.05,.3 H1300,.6,.0004,.04,.4@.02 !". Letters say who plays, numbers how, and after the
/// @ stands when it begins, in seconds.
/// <list type="bullet">
/// <item>R hertz, seconds, volume: something rings</item>
/// <item>H hertz, quality, swell, seconds, volume: something hisses</item>
/// <item>K hertz, cracks, seconds, volume: something crackles</item>
/// <item>U seconds, quality, volume, height: a rush, whose height goes from one number to the next, as in 300>2100>700</item>
/// <item>W hertz, volume: wood. N volume: tin. T note, volume: toy piano. G note, volume: guitar. B note, volume: a bell</item>
/// <item>V pitch, smallness, roughness, seconds, height, vowels: a voice</item>
/// <item>! all of it is rounded at the end</item>
/// </list>
/// </summary>
internal static class Recipe
{
    /// <summary>From take to take the heights stray by so much.</summary>
    private const float Stray = 0.04f;

    public static float[] Play(string recipe, int take, Chance chance)
    {
        var parts = Read(recipe, take, chance, out var length);
        var sound = Sounding.Stretch(length + 0.04);
        foreach (var (part, at, _) in parts) sound.Add(part, at);
        return recipe.EndsWith('!') ? sound.Rounded() : sound;
    }

    /// <summary>What rings beyond the end is heard at the beginning; a rush plays twice, half a
    /// round apart, so that one hears no seam.</summary>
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
        // The first take is as it is written. In others wood and voices are a little higher or lower, all by the same part: what is in
        // tune stays so.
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
            _ => throw new InvalidDataException($"Nobody plays \"{player}\"."),
        };
    }

    /// <summary>Tunes are played on it: so it is cast well, and nothing strays.</summary>
    private static float[] Bell(double height, double volume, Chance chance) =>
        Sounding.Stretch(1.9).Ring(height, 1.8, 0.34 * volume).Ring(height * 2, 1.1, 0.2 * volume).Ring(height * 2.4, 0.7, 0.1 * volume)
            .Ring(height * 3, 0.5, 0.08 * volume).Ring(height * 5.4, 0.2, 0.07 * volume)
            .Hiss(chance, 3800, 0.7, 0.0003, 0.02, 0.3 * volume);

    /// <summary>Each take has the next note, if there are several: "F5/G5/A5".</summary>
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
