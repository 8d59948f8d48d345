using System;

namespace Vimbrel.Content;

/// <summary>Synthesizes the voice of a character behind a paper mask, which forms vowels but no words.</summary>
internal sealed class Voice
{
    private const int Partials = 26;
    private const string Vowels = "aeiou";

    // The formants of each vowel in hertz.
    private static readonly double[][] Mouths = [[820, 1240, 2600], [480, 1900, 2600], [300, 2350, 3050], [480, 860, 2450],
        [340, 700, 2300]];

    /// <summary>Average pitch in hertz.</summary>
    public double Pitch { get; init; } = 300;

    /// <summary>Scale of the formants: 1 for an adult, higher for smaller heads.</summary>
    public double Smallness { get; init; } = 1;

    /// <summary>Roughness from 0 (clear) to 1 (croaking).</summary>
    public double Roughness { get; init; } = 0.1;

    /// <summary>Speaks one syllable. The pitches at its start and end are relative to the voice's average pitch.</summary>
    public float[] Say(Chance chance, double seconds, double from, double to, char vowel, char then, double strength = 1)
    {
        var sound = Sounding.Stretch(seconds + 0.03);
        double[] first = Mouths[Vowels.IndexOf(vowel)], last = Mouths[Vowels.IndexOf(then)];
        var breath = Filter.BandPass(first[1] * Smallness, 1.2);
        Span<float> partials = stackalloc float[Partials];
        double phase = 0, croak = 0, pitch = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var way = Math.Min(1, (double)i / Tape.Rate / seconds);
            if (i % 32 == 0)
            {
                pitch = Pitch * (from + (to - from) * way) * (1 + 0.012 * Math.Sin(way * seconds * 36) + 0.02 * Roughness * chance.Next());
                for (var n = 0; n < Partials; n++) partials[n] = Through(pitch * (n + 1), way) / MathF.Sqrt(n + 1);
            }

            phase = (phase + pitch / Tape.Rate) % 1;
            croak = (croak + pitch / 2 / Tape.Rate) % 1;
            var (sine, cosine) = MathF.SinCos((float)(phase * Math.Tau));
            float before = 0f, now = sine, sum = 0f;
            for (var n = 0; n < Partials; n++)
            {
                sum += now * partials[n];
                (before, now) = (now, 2f * cosine * now - before);
            }

            var open = Math.Min(1, way * seconds / 0.018) * Math.Pow(Math.Sin(Math.PI * Math.Pow(1 - way, 0.9) * 0.5), 1.2);
            var rough = 1 - Roughness * (0.5 + 0.5 * Math.Sin(croak * Math.Tau));
            sound[i] = (float)(strength * open * (sum * rough * 0.3 + breath.Pass(chance.Next()) * (0.05 + 0.2 * Roughness)));
        }

        return sound;

        float Through(double frequency, double way)
        {
            if (frequency > Tape.Rate * 0.42) return 0f;
            var sum = 0.02;
            for (var i = 0; i < 3; i++)
            {
                var opening = (first[i] + (last[i] - first[i]) * way) * Smallness;
                var away = (frequency - opening) / (90 + opening * 0.13);
                sum += (i == 0 ? 1 : i == 1 ? 0.6 : 0.25) * Math.Exp(-away * away * 0.5);
            }

            return (float)sum;
        }
    }

    /// <summary>Speaks random syllables that sound like a sentence.</summary>
    public float[] Mumble(Chance chance, int syllables) => this.Mutter(chance, Muttering.Babble(chance, syllables));
}
