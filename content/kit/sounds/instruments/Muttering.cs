using System;
using System.Linq;
using System.Text.RegularExpressions;

namespace Vimbrel.Content;

/// <summary>
/// Synthesizes speech that has the rhythm, vowels and consonants of a text, but can't be understood. Without the consonants, it would sound
/// like an organ.
/// </summary>
internal static partial class Muttering
{
    private const string Pauses = ",.;:!?…";

    /// <param name="words">The text in English.</param>
    /// <returns>The samples, which end when the speech ends.</returns>
    public static float[] Mutter(this Voice voice, Chance chance, string words)
    {
        var said = Syllable.Matches(Mute.Replace(words.ToLowerInvariant(), "")).ToArray();
        var sound = Sounding.Stretch(0.45 * said.Length + 0.2 * words.Length / 10.0 + 0.6);
        var (time, sentence) = (0.02, 0);
        for (var i = 0; i < said.Length; i++)
        {
            var (vowels, after) = (said[i].Groups["vowels"].Value, said[i].Groups["after"].Value);
            var end = after.AsSpan().IndexOfAny(Pauses);
            var isLast = end >= 0 || i == said.Length - 1;
            var next = Array.FindIndex(said, i, static syllable => syllable.Groups["after"].ValueSpan.IndexOfAny(Pauses) >= 0);
            var way = (i - sentence + 0.5) / Math.Max((next < 0 ? said.Length : next + 1) - sentence, 1);
            var (isAsked, isCalled) = (Ends('?'), Ends('!'));
            time += Close(voice, sound, chance, said[i].Groups["lips"].Value is [.., var lips] ? lips : ' ', time);

            // The pitch falls in small steps during a sentence. Questions rise at the end, and the last syllable of a sentence is longer.
            var isStrong = (i - sentence) % 2 == 0;
            var height = (isCalled ? 1.26 : 1.14) - 0.26 * way + 0.05 * chance.Next() + (isStrong ? 0.05 : 0);
            var length = (0.115 + 0.02 * chance.Next()) * (isLast ? 1.7 : 1) * (vowels.Length > 1 ? 1.2 : 1);
            var to = height * (!isLast ? 1.02 : isAsked ? 1.33 : 0.84);
            sound.Add(voice.Say(chance, length, height, to, Vowel(vowels[0]), Vowel(vowels[^1]), isStrong ? 1 : 0.78), time);
            time += length * 0.96;
            if (after.FirstOrDefault(char.IsAsciiLetter) is var closes and not '\0')
                time += 0.6 * Close(voice, sound, chance, closes, time);
            time += end >= 0 ? after[end] == ',' ? 0.14 : 0.26 : after.Contains(' ') ? 0.025 : 0;
            if (end >= 0) sentence = i + 1;

            bool Ends(char sign) => next >= 0 && said[next].Groups["after"].ValueSpan.Contains(sign);
        }

        return sound[..Math.Min(sound.Length, (int)(time * Tape.Rate))];
    }

    /// <summary>Returns random syllables that form words of an invented language.</summary>
    public static string Babble(Chance chance, int syllables)
    {
        const string lips = "bdglmnprtvw", vowels = "aeiou";
        return string.Concat(Enumerable.Range(0, syllables).Select(i => $"{OneOf(lips)}{OneOf(vowels)}{(i % 2 == 1 ? " " : "")}"));

        char OneOf(string letters) => letters[(int)chance.Between(0f, letters.Length - 0.01f)];
    }

    /// <summary>Adds a consonant next to a vowel and returns its duration in seconds.</summary>
    private static double Close(Voice voice, float[] sound, Chance chance, char sign, double at)
    {
        switch (sign)
        {
            case 'm' or 'n':
                // For "m" and "n", the sound only comes through the nose.
                sound.Add(voice.Say(chance, 0.07, 0.98, 1, 'u', 'u', 0.45).Through(Filter.LowPass(sign == 'm' ? 420 : 600)), at);
                return 0.055;
            case 'p' or 'b': return Burst(750, 0.9, 0.30);
            case 't' or 'd': return Burst(4200, 0.9, 0.24);
            case 'k' or 'g' or 'c' or 'q' or 'x': return Burst(1900, 1.4, 0.28);
            case 's' or 'z': return Breath(5600, 1.1, 0.15, 0.08);
            case 'f' or 'v' or 'h': return Breath(2600, 0.6, 0.10, 0.065);
            case 'l' or 'r' or 'w' or 'j':
                sound.Add(voice.Say(chance, 0.06, 0.96, 1, 'u', sign is 'l' or 'r' ? 'e' : 'i', 0.5), at);
                return 0.045;
            default: return 0.02;
        }

        // Adds a consonant such as "p" or "t", which starts with a short silence.
        double Burst(double height, double quality, double volume)
        {
            sound.Hiss(chance, height, quality, 0.001, 0.035, volume, at + 0.042);
            return 0.055;
        }

        double Breath(double height, double quality, double volume, double seconds)
        {
            sound.Hiss(chance, height, quality, 0.035, 0.055, volume, at);
            return seconds;
        }
    }

    private static char Vowel(char sign) => sign == 'y' ? 'i' : sign;

    [GeneratedRegex(@"(?<lips>[b-df-hj-np-tv-xz]*)(?<vowels>[aeiouy]+)(?<after>([b-df-hj-np-tv-xz’']+(?![aeiouy]))?[^a-z]*)",
        RegexOptions.ExplicitCapture)]
    private static partial Regex Syllable { get; }

    /// <summary>Matches a silent "e", as in "smile", but not the one in "little".</summary>
    [GeneratedRegex("(?<=[aeiouy][b-df-hj-np-tv-xz]+)(?<![b-df-hj-np-tv-xz]l)e(?![a-z])")]
    private static partial Regex Mute { get; }
}
