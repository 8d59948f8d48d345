using System;

namespace Vimbrel.Content;

/// <summary>Basic sounds from which effects are composed. Each method adds its sound to an array of samples.</summary>
internal static class Sounding
{
    public static float[] Stretch(double seconds) => new float[(int)(seconds * Tape.Rate)];

    /// <summary>Adds the decaying tone of an object that is hit. The tone fades by 60 dB in the given time in seconds.</summary>
    public static float[] Ring(this float[] sound, double frequency, double seconds, double volume, double at = 0)
    {
        if (frequency >= Tape.Rate * 0.47) return sound;
        var angle = 2 * Math.PI * frequency / Tape.Rate;
        var loss = Math.Pow(10, -3 / (seconds * Tape.Rate));
        double turn = 2 * loss * Math.Cos(angle), keep = loss * loss;
        double last = 0, now = volume * Math.Sin(angle);
        var start = (int)(at * Tape.Rate);
        var end = (int)Math.Min(sound.Length, start + seconds * 1.3 * Tape.Rate);
        for (var i = start; i < end; i++)
        {
            sound[i] += (float)now;
            (last, now) = (now, turn * now - keep * last);
        }

        return sound;
    }

    /// <summary>Adds a burst of band-limited noise, which swells and then fades by 60 dB in the given time in seconds.</summary>
    public static float[] Hiss(this float[] sound, Chance chance, double frequency, double quality, double swell, double seconds,
        double volume, double at = 0)
    {
        var filter = Filter.BandPass(frequency, quality);
        var loss = (float)Math.Pow(10, -3 / (seconds * Tape.Rate));
        var rise = 1f / (float)Math.Max(1, swell * Tape.Rate);
        // Compensates for the lower volume of a narrow band.
        var level = (float)(volume * Math.Sqrt(quality * Tape.Rate / frequency) * 0.5);
        var open = 0f;
        var start = (int)(at * Tape.Rate);
        var end = (int)Math.Min(sound.Length, start + (swell + seconds * 1.2) * Tape.Rate);
        for (var i = start; i < end; i++)
        {
            if (open < 1f) open = Math.Min(1f, open + rise);
            else level *= loss;
            sound[i] += filter.Pass(chance.Next()) * level * open * open;
        }

        return sound;
    }

    /// <summary>Adds the crackling of paper: many tiny cracks at random times, which become less frequent.</summary>
    public static float[] Crackle(this float[] sound, Chance chance, double frequency, int cracks, double seconds, double volume,
        double at = 0)
    {
        for (var i = 0; i < cracks; i++)
        {
            var when = chance.Between(0f, 1f);
            sound.Hiss(chance, frequency * chance.Between(0.6f, 1.7f), 2.5, 0.0003, chance.Between(0.004f, 0.014f),
                volume * chance.Between(0.2f, 1f) * (1f - 0.6f * when), at + when * when * seconds);
        }

        return sound;
    }

    /// <summary>Adds noise whose frequency and volume follow a function. Its parameter runs from 0 to 1.</summary>
    public static float[] Rush(this float[] sound, Chance chance, double seconds, double quality, double volume, Func<double,
        (double Frequency, double Volume)> movement)
    {
        float low = 0f, band = 0f, tuned = 0f, strength = 0f;
        var end = Math.Min(sound.Length, (int)(seconds * Tape.Rate));
        for (var i = 0; i < end; i++)
        {
            if (i % 16 == 0)
            {
                var (frequency, now) = movement((double)i / end);
                tuned = (float)(2 * Math.Sin(Math.PI * Math.Min(frequency, 5000) / Tape.Rate));
                strength = (float)(volume * now);
            }

            low += tuned * band;
            band += tuned * (chance.Next() - low - band / (float)quality);
            sound[i] += band * strength;
        }

        return sound;
    }

    /// <summary>
    /// Softens the loudest peaks, as air and the human ear do. The sound seems equally loud, but leaves more headroom for other sounds in
    /// the mix.
    /// </summary>
    public static float[] Rounded(this float[] sound)
    {
        const float bend = 3f;
        var peak = 1e-6f;
        foreach (var sample in sound) peak = Math.Max(peak, Math.Abs(sample));
        foreach (ref var sample in sound.AsSpan()) sample = MathF.Tanh(sample / peak * bend) * peak / bend;
        return sound;
    }

    public static float[] Add(this float[] sound, float[] other, double at = 0)
    {
        var start = (int)(at * Tape.Rate);
        for (var i = 0; i < other.Length && start + i < sound.Length; i++) sound[start + i] += other[i];
        return sound;
    }

    public static float[] Through(this float[] sound, Filter filter)
    {
        filter.Pass(sound);
        return sound;
    }
}
