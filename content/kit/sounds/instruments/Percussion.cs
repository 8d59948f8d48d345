namespace Vimbrel.Content;

/// <summary>Synthesizes the band's percussion instruments.</summary>
internal static class Percussion
{
    /// <summary>Sound of a cardboard box that is hit with a soft fist.</summary>
    public static float[] Box(double strength, Chance chance)
    {
        var sound = Sounding.Stretch(0.35);
        // The pitch falls while the sound fades, because the cardboard gives way under the fist.
        double phase = 0, pitch = 74 * chance.About(0.02f);
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (double)i / Tape.Rate;
            phase += pitch * (1 + 1.1 * System.Math.Exp(-time / 0.018)) / Tape.Rate;
            sound[i] = (float)(0.75 * strength * System.Math.Sin(2 * System.Math.PI * phase) * System.Math.Exp(-time / 0.05)
                * System.Math.Min(1, time / 0.0012));
        }

        return sound.Ring(188, 0.11, 0.16 * strength).Ring(312, 0.07, 0.08 * strength)
            .Hiss(chance, 750, 0.7, 0.0005, 0.045, 0.11 * strength).Rounded();
    }

    /// <summary>Sound of a tap with wire brushes on stretched paper.</summary>
    public static float[] Tap(double strength, Chance chance) =>
        Sounding.Stretch(0.22).Hiss(chance, 4200, 0.5, 0.002, 0.15, 0.10 * strength).Hiss(chance, 1500, 0.8, 0.001, 0.07, 0.08 * strength)
            .Ring(224 * chance.About(0.03f), 0.09, 0.09 * strength);

    /// <summary>Sound of wire brushes that are drawn across stretched paper.</summary>
    public static float[] Sweep(double strength, double seconds, Chance chance) =>
        Sounding.Stretch(seconds + 0.3).Hiss(chance, 3400, 0.6, seconds * 0.75, 0.28, 0.055 * strength);

    /// <summary>Sound of a small card drum with a rattling string below it.</summary>
    public static float[] Snare(double strength, Chance chance) =>
        Sounding.Stretch(0.24).Ring(201 * chance.About(0.02f), 0.10, 0.20 * strength).Ring(334, 0.07, 0.12 * strength)
            .Hiss(chance, 2600, 0.5, 0.0006, 0.13, 0.15 * strength).Hiss(chance, 6200, 0.7, 0.0006, 0.09, 0.07 * strength).Rounded();

    /// <summary>Sound of a hollow piece of wood.</summary>
    public static float[] Wood(double frequency, double strength, Chance chance) =>
        Sounding.Stretch(0.14).Ring(frequency * chance.About(0.006f), 0.085, 0.32 * strength).Ring(frequency * 1.52, 0.05, 0.14 * strength)
            .Ring(frequency * 2.71, 0.025, 0.09 * strength).Hiss(chance, frequency * 2, 0.9, 0.0002, 0.008, 0.08 * strength);

    public static float[] Tin(double strength, Chance chance)
    {
        var sound = Sounding.Stretch(0.45);
        double[] heights = [1270, 1985, 2830, 3720, 5210, 6890, 8750];
        for (var i = 0; i < heights.Length; i++)
            sound.Ring(heights[i] * chance.About(0.004f), 0.36 - i * 0.035,
                strength * (0.075 - i * 0.006) * chance.About(0.3f) * (i % 2 == 0 ? 1 : -1));
        return sound.Hiss(chance, 5200, 0.6, 0.0003, 0.04, 0.06 * strength).Rounded();
    }

    public static float[] Triangle(double strength, Chance chance) =>
        Sounding.Stretch(1.7).Ring(2960, 1.3, 0.05 * strength).Ring(4870, 1.5, -0.05 * strength)
            .Ring(7190 * chance.About(0.002f), 1.1, 0.04 * strength)
            .Ring(9730, 0.8, -0.03 * strength).Hiss(chance, 8000, 1, 0.0002, 0.01, 0.03 * strength);

    /// <summary>Sound of rice in a paper tube.</summary>
    public static float[] Shaker(double strength, Chance chance) =>
        Sounding.Stretch(0.09).Hiss(chance, 6800, 0.8, 0.012, 0.05, 0.07 * strength);
}
