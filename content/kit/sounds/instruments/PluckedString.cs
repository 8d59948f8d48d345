using System;
using System.Linq;

namespace Vimbrel.Content;

/// <summary>
/// Synthesizes a plucked string on a wooden body. An impulse runs back and forth along the string and loses its high frequencies.
/// </summary>
internal sealed class PluckedString
{
    /// <summary>Seconds for which the note A3 rings. Higher notes ring for a shorter time.</summary>
    public double Ringing { get; init; } = 2.5;

    /// <summary>How fast the high frequencies fade, from 0 (steel) to 0.5 (gut).</summary>
    public double Dullness { get; init; } = 0.3;

    /// <summary>Width of the plucking impulse in seconds: small for a quill, large for a thumb.</summary>
    public double Softness { get; init; } = 0.0003;

    /// <summary>Position at which the string is plucked, as a fraction of its length.</summary>
    public double Place { get; init; } = 0.17;

    /// <summary>Relative detuning of the second string of each pair; 0 for single strings.</summary>
    public double Pair { get; init; }

    /// <summary>Resonances of the body: frequency in hertz and gain in decibels.</summary>
    public (double Frequency, double Decibels)[] Body { get; init; } = [];

    /// <summary>Delays of the reflections inside the body's wood, in samples.</summary>
    public int[] Wood { get; init; } = [];

    /// <summary>Plays a note, which is damped after the given number of seconds.</summary>
    public float[] Play(int key, double seconds, double strength, Chance chance)
    {
        var sound = new float[(int)((seconds + 0.12) * Tape.Rate)];
        var frequency = Tune.Frequency(key) * chance.About(0.0006f);
        Pluck(sound, frequency, strength, chance);
        if (Pair > 0) Pluck(sound, frequency * (1 + Pair), strength * 0.8, chance);
        foreach (var (at, decibels) in Body) Filter.Peak(at, 1.6, decibels).Pass(sound);

        var lifted = (int)(seconds * Tape.Rate);
        for (var i = lifted; i < sound.Length; i++)
        {
            var left = 1f - (float)(i - lifted) / (sound.Length - lifted);
            sound[i] *= left * left * left;
        }

        return sound;
    }

    private void Pluck(float[] sound, double frequency, double strength, Chance chance)
    {
        var period = Tape.Rate / frequency;
        var length = (int)(period - Dullness - 0.5);
        var rest = period - Dullness - length;
        var allpass = (float)((1 - rest) / (1 + rest));

        var ringing = Ringing * Math.Pow(220 / frequency, 0.6);
        var angle = 2 * Math.PI * frequency / Tape.Rate;
        var dulled = Math.Sqrt(Math.Pow(1 - Dullness, 2) + Dullness * Dullness + 2 * Dullness * (1 - Dullness) * Math.Cos(angle));
        var keep = (float)Math.Min(0.9998, Math.Pow(10, -3 / (frequency * ringing)) / dulled);

        // Creates the impulse and its inverted reflection from the near end of the string, both scattered by the body's wood.
        var width = Math.Clamp((int)(Softness * Tape.Rate * (1.5 - 0.5 * strength)), 2, Math.Max(2, length / 3));
        var height = strength * Math.Sqrt(length / (double)width) * 0.3;
        var mirrored = Math.Max(1, (int)(Place * chance.About(0.15f) * length));
        var push = new float[width + mirrored + Wood.Sum() * 6];
        for (var i = 0; i < width; i++)
        {
            var shape = (float)(height * (0.5 - 0.5 * Math.Cos(2 * Math.PI * (i + 0.5) / width)));
            push[i] += shape;
            push[i + mirrored] -= shape;
        }

        foreach (var way in Wood) Scatter(push, way);

        var line = new float[length];
        var dull = (float)Dullness;
        float before = 0f, lastIn = 0f, lastOut = 0f;
        for (int i = 0, at = 0; i < sound.Length; i++)
        {
            var now = line[at] + (i < push.Length ? push[i] : 0f);
            sound[i] += now;
            var duller = keep * ((1f - dull) * now + dull * before);
            before = now;
            lastOut = allpass * (duller - lastOut) + lastIn;
            lastIn = duller;
            line[at] = lastOut;
            if (++at == length) at = 0;
        }
    }

    /// <summary>Spreads a sharp impulse over time with an all-pass filter, which doesn't change the balance of its frequencies.</summary>
    private static void Scatter(float[] push, int way)
    {
        const float share = 0.55f;
        var line = new float[way];
        for (int i = 0, at = 0; i < push.Length; i++)
        {
            var back = line[at];
            line[at] = push[i] + share * back;
            push[i] = back - share * line[at];
            if (++at == way) at = 0;
        }
    }
}
