using System;

namespace Vimbrel.Content;

/// <summary>Synthesizes the sounds of enemies: the spiders' wooden legs, the rat, the tentacle and the boss.</summary>
internal static class FoeSounds
{
    private static readonly Voice Rat = new() { Pitch = 820, Smallness = 1.8, Roughness = 0.25 };
    private static readonly Voice Deep = new() { Pitch = 74, Smallness = 0.7, Roughness = 0.5 };
    private static readonly Voice Boss = new() { Pitch = 104, Smallness = 0.78, Roughness = 0.4 };

    public static float[] SpiderDescend(Chance chance)
    {
        var sound = Sounding.Stretch(0.9);
        for (var i = 0; i < 22; i++) sound.Add(Percussion.Wood(1500 - 22 * i, 0.16 + 0.012 * i, chance), 0.034 * i * chance.About(0.02f));
        return sound;
    }

    public static float[] SpiderHop(Chance chance) => Sounding.Stretch(0.2).Add(Legs(chance, 5, 0.035, 1650)).Ring(210, 0.04, 0.14);

    public static float[] SpiderLand(Chance chance) =>
        Sounding.Stretch(0.3).Add(Legs(chance, 8, 0.05, 1150)).Ring(121, 0.09, 0.3).Hiss(chance, 520, 0.8, 0.001, 0.05, 0.26).Rounded();

    /// <summary>
    /// Sound of a spider's attack. The legs push off first, which warns the player in time, because the rush of the leap swells only
    /// gradually.
    /// </summary>
    public static float[] SpiderAttack(Chance chance) =>
        Sounding.Stretch(0.45).Add(Legs(chance, 9, 0.16, 1900)).Hiss(chance, 1700, 0.8, 0.004, 0.16, 0.4)
            .Rush(chance, 0.4, 2.5, 0.17, static t => (900 + 2600 * t, Math.Pow(Math.Sin(Math.PI * Math.Pow(t, 1.5)), 2)));

    public static float[] SpiderSpit(Chance chance) =>
        Sounding.Stretch(0.28).Hiss(chance, 3600, 0.8, 0.018, 0.06, 0.3).Ring(640 * chance.About(0.06f), 0.05, 0.2, 0.02)
            .Ring(415, 0.06, 0.16, 0.035);

    public static float[] SpiderHurt(Chance chance) =>
        Sounding.Stretch(0.34).Add(Fighting.Hit(chance)).Add(Legs(chance, 7, 0.14, 2300), 0.02);

    public static float[] SpiderBurst(Chance chance) =>
        Sounding.Stretch(0.9).Ring(137, 0.12, 0.4).Hiss(chance, 1100, 0.5, 0.0005, 0.12, 0.5).Crackle(chance, 2700, 60, 0.6, 0.3, 0.01)
            .Add(Legs(chance, 12, 0.5, 1300), 0.1).Rounded();

    public static float[] RatSqueak(Chance chance) =>
        Sounding.Stretch(0.3).Add(Rat.Say(chance, chance.Between(0.09f, 0.16f), 1, chance.Between(1.2f, 1.6f), 'i', 'e'))
            .Add(Rat.Say(chance, 0.08, 1.4, 1.1, 'i', 'i', 0.7), 0.16);

    /// <summary>Sound of the rat's sneeze, without the preceding breaths, which are the separate sound "RatAim".</summary>
    public static float[] RatSneeze(Chance chance) =>
        Sounding.Stretch(0.5).Hiss(chance, 4700, 0.6, 0.004, 0.16, 0.5).Add(Rat.Say(chance, 0.16, 1.7, 0.9, 'i', 'u'), 0.01);

    /// <summary>Sound of claws that dig through layers of card.</summary>
    public static float[] RatDig(Chance chance)
    {
        var sound = Sounding.Stretch(0.85);
        for (var i = 0; i < 6; i++)
        {
            var at = (i + 0.3 * (chance.Next() + 1)) * 0.115;
            sound.Hiss(chance, 1500 * chance.About(0.2f), 0.9, 0.03, 0.06, 0.2 * chance.About(0.3f), at)
                .Crackle(chance, 2000, 6, 0.07, 0.16, at + 0.02).Ring(130 * chance.About(0.1f), 0.05, 0.12, at + 0.03);
        }

        return sound;
    }

    /// <summary>Sound of a floor that is torn open from below.</summary>
    public static float[] TentacleRise(Chance chance) =>
        Sounding.Stretch(1.2).Add(Deep.Say(chance, 0.8, 0.8, 1.7, 'u', 'o')).Crackle(chance, 1300, 70, 0.7, 0.3).Ring(66, 0.25, 0.3)
            .Hiss(chance, 400, 0.7, 0.12, 0.3, 0.3).Rounded();

    public static float[] TentacleSwing(Chance chance) =>
        Sounding.Stretch(0.6).Rush(chance, 0.52, 1.6, 0.5, static t =>
            (220 + 700 * t * t, Math.Pow(Math.Sin(Math.PI * Math.Pow(t, 1.4)), 1.8))).Crackle(chance, 1500, 10, 0.4, 0.06, 0.1);

    public static float[] TentacleSlam(Chance chance) =>
        Sounding.Stretch(0.7).Ring(71 * chance.About(0.04f), 0.22, 0.5).Ring(143, 0.14, 0.3).Hiss(chance, 560, 0.6, 0.0006, 0.1, 0.5)
            .Crackle(chance, 2200, 30, 0.35, 0.2, 0.01).Rounded();

    public static float[] TentacleHurt(Chance chance) =>
        Sounding.Stretch(0.7).Add(Deep.Say(chance, 0.5, 2.3, 1.2, 'o', 'u')).Add(Fighting.Hit(chance));

    public static float[] BossTalk(Chance chance) => Boss.Mumble(chance, (int)chance.Between(3f, 6.9f));

    /// <summary>
    /// Synthesizes the humming of the toad: the game's main tune as a lullaby, two octaves lower, in the tempo of the waltz.
    /// </summary>
    public static float[] ToadHums(Chance chance)
    {
        const double beat = 0.5;
        string[] notes = ["A4", "F4", "G4", "D5", "C5"];
        var song = Sounding.Stretch(notes.Length * beat + 1);
        for (var i = 0; i < notes.Length; i++)
        {
            var height = Tune.Frequency(Tune.Key(notes[i])) / 4 / Boss.Pitch;
            song.Add(Boss.Say(chance, i < notes.Length - 1 ? beat * 0.95 : 1.1, height * 0.97, height, 'u', 'u'), i * beat);
        }

        return song;
    }

    /// <summary>Synthesizes the boss's heavy landing on the stage: boards, tin plates and dust.</summary>
    public static float[] BossCrush(Chance chance) =>
        Sounding.Stretch(1.3).Ring(52, 0.4, 0.55).Ring(97 * chance.About(0.03f), 0.25, 0.4).Ring(188, 0.15, 0.25)
            .Hiss(chance, 420, 0.5, 0.0008, 0.18, 0.6)
            .Add(Percussion.Tin(1.6, chance), 0.01).Add(Percussion.Tin(0.9, chance), 0.13).Crackle(chance, 1600, 50, 0.7, 0.22, 0.04)
            .Rounded();

    public static float[] ToothFall(Chance chance) =>
        Sounding.Stretch(1).Rush(chance, 0.95, 9, 0.16, static t =>
            (2400 - 1500 * t, (0.45 + 0.55 * t) * Math.Min(1, t * 20) * Math.Min(1, (1 - t) * 12)));

    public static float[] ToothLand(Chance chance) =>
        Sounding.Stretch(0.6).Ring(118, 0.1, 0.4).Ring(1240 * chance.About(0.08f), 0.05, 0.14).Hiss(chance, 1900, 0.6, 0.0003, 0.04, 0.5)
            .Crackle(chance, 3300, 36, 0.4, 0.3, 0.01).Rounded();

    private static float[] Legs(Chance chance, int steps, double seconds, double height)
    {
        var sound = Sounding.Stretch(seconds + 0.15);
        for (var i = 0; i < steps; i++)
            sound.Add(Percussion.Wood(height * chance.About(0.14f), chance.Between(0.25f, 0.6f), chance),
                seconds * i / steps * chance.About(0.1f));
        return sound;
    }
}
