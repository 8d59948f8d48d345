using System;

namespace Vimbrel.Content;

/// <summary>Synthesizes a toy piano: small hammers on steel rods in a wooden box.</summary>
internal static class ToyPiano
{
    // Partials of the rods: frequency relative to the note, volume, and duration in seconds.
    private static readonly (double Height, double Volume, double Seconds)[] Rods =
        [(1, 1, 1.5), (1.0021, 0.45, 1.9), (2.004, 0.16, 0.8), (3.93, 0.2, 0.35), (6.27, 0.16, 0.16), (9.4, 0.07, 0.07)];

    public static float[] Play(int key, double strength, Chance chance)
    {
        var frequency = Tune.Frequency(key) * chance.About(0.0008f);
        var length = Math.Pow(523 / frequency, 0.5);
        var sound = Sounding.Stretch(1.9 * length);
        foreach (var (height, volume, seconds) in Rods)
        {
            // Stronger strokes emphasize the high partials.
            var bright = Math.Pow(strength, 0.25 * (height - 1));
            sound.Ring(frequency * height, seconds * length, volume * strength * bright * chance.About(0.12f) * 0.5);
        }

        // Adds the knock of the hammer and the resonance of the box.
        sound.Ring(410 * chance.About(0.04f), 0.05, 0.10 * strength).Ring(905, 0.03, 0.07 * strength)
            .Hiss(chance, 3200, 0.8, 0.0002, 0.012, 0.05 * strength);
        return sound;
    }
}
