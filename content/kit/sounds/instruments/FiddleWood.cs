using System;
using System.Collections.Generic;

namespace Vimbrel.Content;

/// <summary>Models the resonances of a fiddle's body, which amplifies each frequency of the string differently.</summary>
internal static class FiddleWood
{
    private const int InOctave = 96, Octaves = 8;
    private const double Deepest = 60;

    /// <summary>
    /// The main resonances: the air inside, the two main plates, a damped frequency, the bridge, and another damped frequency. Each has a
    /// frequency in hertz, a gain in decibels, and a quality that is higher for narrower resonances.
    /// </summary>
    private static readonly (double Height, double Gain, double Quality)[] Plates =
        [(275, 5, 9), (455, 5, 12), (545, 6, 11), (690, -4, 9), (2500, 2, 1.8), (1300, -3, 2)];

    private static readonly float[] Wood = Carve();

    public static float Through(double frequency)
    {
        var at = Math.Clamp(Math.Log2(frequency / Deepest) * InOctave, 0, Wood.Length - 1.001);
        var whole = (int)at;
        return Wood[whole] + (Wood[whole + 1] - Wood[whole]) * (float)(at - whole);
    }

    private static float[] Carve()
    {
        // Adds many weaker resonances above the main ones.
        var (tones, chance) = (new List<(double Height, double Gain, double Quality)>(Plates), new Chance(17));
        for (var height = 620.0; height < 9000; height *= 1.05 + 0.02 * chance.Next()) tones.Add((height, 12 * chance.Next(), 48));
        var wood = new float[Octaves * InOctave];
        for (var i = 0; i < wood.Length; i++)
        {
            var frequency = Deepest * Math.Pow(2, (double)i / InOctave);
            var decibels = -9 * Math.Max(0, Math.Log2(frequency / 3600)) - 8 * Math.Max(0, Math.Log2(260 / frequency));
            foreach (var (height, gain, quality) in tones)
                decibels += gain / (1 + Math.Pow(quality * (frequency / height - height / frequency), 2));
            wood[i] = (float)Math.Pow(10, decibels / 20);
        }

        return wood;
    }
}
