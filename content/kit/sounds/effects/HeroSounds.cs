using System;

namespace Vimbrel.Content;

/// <summary>Synthesizes the sounds of the hero: folded paper, a scarf and a small voice.</summary>
internal static class HeroSounds
{
    private static readonly Voice Voice = new() { Pitch = 310, Smallness = 1.2, Roughness = 0.08 };

    public static float[] Effort(Chance chance) =>
        Voice.Say(chance, chance.Between(0.13f, 0.18f), chance.Between(1.05f, 1.25f), 0.95, 'a', 'e');

    /// <summary>Sound of the hero being hurt: his card bends, and he cries out.</summary>
    public static float[] Hurt(Chance chance) =>
        Fighting.Bend(chance).Add(Voice.Say(chance, chance.Between(0.24f, 0.32f), chance.Between(1.35f, 1.55f), 0.85, 'a', 'u'), 0.02);

    public static float[] Death(Chance chance) =>
        Sounding.Stretch(1.5).Add(Voice.Say(chance, 0.85, 1.5, 0.5, 'a', 'u')).Crackle(chance, 1700, 50, 0.9, 0.16, 0.45);
    public static float[] Talk(Chance chance) => Voice.Mumble(chance, (int)chance.Between(2f, 5.9f));

    public static float[] Cough(Chance chance)
    {
        var throat = new Voice { Pitch = 260, Smallness = 1.2, Roughness = 0.7 };
        return Sounding.Stretch(0.55).Add(throat.Say(chance, 0.1, 1.1, 0.8, 'e', 'e')).Hiss(chance, 1500, 0.8, 0.004, 0.08, 0.25)
            .Add(throat.Say(chance, 0.12, 1, 0.7, 'e', 'o', 0.8), 0.2).Hiss(chance, 1300, 0.8, 0.004, 0.09, 0.2, 0.2);
    }

    /// <summary>Sound of a dodge: paper and scarf rush through the air.</summary>
    public static float[] Dodge(Chance chance) =>
        Sounding.Stretch(0.42).Rush(chance, 0.34, 1.2, 0.4, static t =>
            (500 + 900 * Math.Sin(Math.PI * t), Math.Pow(Math.Sin(Math.PI * Math.Pow(t, 0.6)), 2)))
                .Crackle(chance, 2300, 10, 0.22, 0.08, 0.05);

    public static float[] Jump(Chance chance) =>
        Sounding.Stretch(0.3).Ring(140, 0.05, 0.2).Hiss(chance, 600, 0.8, 0.002, 0.04, 0.2)
            .Rush(chance, 0.25, 1.6, 0.3, static t => (500 + 1300 * t, Math.Sin(Math.PI * t)));

    public static float[] Land(Chance chance) =>
        Sounding.Stretch(0.3).Ring(92 * chance.About(0.05f), 0.1, 0.36).Ring(168, 0.07, 0.2).Hiss(chance, 480, 0.8, 0.001, 0.06, 0.34)
            .Crackle(chance, 2100, 12, 0.1, 0.12, 0.01).Rounded();

    /// <summary>Synthesizes the sound that shows that the sword is charged: its tin starts to ring.</summary>
    public static float[] Ready(Chance chance)
    {
        var sound = Sounding.Stretch(0.9);
        for (var i = 0; i < 5; i++) sound.Add(ToyPiano.Play(Tune.Key("A5") + i * 5, 0.3 + 0.08 * i, chance), i * 0.05);
        return sound.Ring(3140, 0.7, 0.05, 0.2).Ring(4720, 0.6, -0.04, 0.2);
    }

    public static float[] Spin(Chance chance) =>
        Sounding.Stretch(0.75).Rush(chance, 0.62, 3, 0.5, static t =>
            (500 + 1900 * Math.Pow(Math.Sin(Math.PI * Math.Min(1, t * 1.1)), 1.4) + 300 * Math.Sin(t * 25),
                Math.Pow(Math.Sin(Math.PI * Math.Pow(t, 0.7)), 1.6)))
            .Through(Filter.LowPass(5200)).Ring(3140, 0.3, 0.015, 0.25);
}
