using System;

namespace Vimbrel.Content;

/// <summary>Synthesizes the sounds of a tin sword.</summary>
internal static class Fighting
{
    public static float[] Swing(Chance chance)
    {
        var speed = chance.About(0.12f);
        var sound = Sounding.Stretch(0.34);
        sound.Rush(chance, 0.27 / speed, 3.2, 0.5, t =>
            (420 + 2300 * speed * Math.Pow(Math.Sin(Math.PI * t), 1.6), Math.Pow(Math.Sin(Math.PI * Math.Pow(t, 0.8)), 2.2)));
        // Adds a very soft ringing of the blade.
        return sound.Through(Filter.LowPass(5200)).Ring(3140 * chance.About(0.02f), 0.16, 0.010, 0.09).Ring(4720, 0.12, 0.007, 0.1);
    }

    /// <summary>Sound of a blade that hits folded card.</summary>
    public static float[] Hit(Chance chance) =>
        Sounding.Stretch(0.32).Ring(154 * chance.About(0.08f), 0.08, 0.30).Ring(281 * chance.About(0.08f), 0.06, 0.26)
            .Hiss(chance, 900, 0.6, 0.0004, 0.05, 0.42)
            .Hiss(chance, 3000, 0.7, 0.0004, 0.03, 0.16).Ring(2210, 0.07, 0.05).Crackle(chance, 3000, 16, 0.13, 0.16, 0.008).Rounded();

    /// <summary>Sound of a blade that hits a harder object.</summary>
    public static float[] Clang(Chance chance)
    {
        var sound = Sounding.Stretch(0.6);
        double[] tones = [884, 1391, 2037, 2810, 3655, 5120, 7010];
        for (var i = 0; i < tones.Length; i++)
            sound.Ring(tones[i] * chance.About(0.02f), 0.5 - 0.05 * i, (0.17 - 0.018 * i) * chance.About(0.25f) * (i % 2 == 0 ? 1 : -1));
        return sound.Ring(204, 0.06, 0.2).Hiss(chance, 4600, 0.6, 0.0003, 0.025, 0.3).Rounded();
    }

    /// <summary>Sound of the bending card when the hero is hit.</summary>
    public static float[] Bend(Chance chance) =>
        Sounding.Stretch(0.42).Ring(122 * chance.About(0.06f), 0.11, 0.32).Ring(214, 0.08, 0.24).Hiss(chance, 620, 0.7, 0.001, 0.08, 0.34)
            .Crackle(chance, 1900, 26, 0.26, 0.2, 0.01).Rounded();
}
