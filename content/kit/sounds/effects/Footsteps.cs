namespace Vimbrel.Content;

/// <summary>Synthesizes footsteps of a small paper shoe on different kinds of ground. Each take is different.</summary>
internal static class Footsteps
{
    public static float[] OnCard(Chance chance)
    {
        var sound = Sounding.Stretch(0.2);
        sound.Ring(96 * chance.About(0.06f), 0.075, 0.30).Ring(171 * chance.About(0.06f), 0.05, 0.20)
            .Hiss(chance, 430, 0.8, 0.0015, 0.05, 0.30);
        // The sounds of the bending sole, and of the card below, which gives way slightly.
        return sound.Crackle(chance, 2300, 6, 0.06, 0.10, 0.012).Hiss(chance, 2100 * chance.About(0.15f), 0.6, 0.014, 0.045, 0.05, 0.02)
            .Rounded();
    }

    public static float[] OnWood(Chance chance)
    {
        var sound = Sounding.Stretch(0.24);
        var plank = chance.About(0.09f);
        Knock(0, 1);
        Knock(chance.Between(0.035f, 0.055f), 0.35);
        return sound.Rounded();

        // The heel hits the ground first, then the toe.
        void Knock(double at, double force) =>
            sound.Ring(148 * plank, 0.10, 0.30 * force, at).Ring(239 * plank, 0.085, 0.26 * force, at)
                .Ring(418 * plank, 0.055, 0.18 * force, at)
            .Ring(742 * plank, 0.03, 0.10 * force, at).Hiss(chance, 1700, 0.7, 0.0004, 0.012, 0.16 * force, at);
    }

    public static float[] OnStone(Chance chance)
    {
        var sound = Sounding.Stretch(0.18);
        sound.Ring(122 * chance.About(0.05f), 0.04, 0.22).Hiss(chance, 330, 0.8, 0.001, 0.03, 0.24)
            .Hiss(chance, 2500 * chance.About(0.12f), 0.8, 0.0003, 0.016, 0.26);
        return sound.Ring(1180 * chance.About(0.08f), 0.018, 0.08).Crackle(chance, 4200, 8, 0.07, 0.07, 0.01).Rounded();
    }

    /// <summary>Sound of a step on paper grass and leaves.</summary>
    public static float[] OnGrass(Chance chance) =>
        Sounding.Stretch(0.26).Ring(88, 0.05, 0.16).Hiss(chance, 300, 0.8, 0.003, 0.05, 0.22)
            .Hiss(chance, 3300 * chance.About(0.15f), 0.6, 0.025, 0.10, 0.16, 0.005)
            .Crackle(chance, 3600, 14, 0.14, 0.10, 0.01).Rounded();

    public static float[] OnGravel(Chance chance) =>
        Sounding.Stretch(0.28).Ring(104, 0.045, 0.16).Hiss(chance, 380, 0.8, 0.002, 0.045, 0.2).Crackle(chance, 1900, 22, 0.17, 0.26, 0.002)
            .Crackle(chance, 4300, 14, 0.15, 0.12, 0.01).Rounded();

    public static float[] OnTin(Chance chance)
    {
        var sheet = chance.About(0.06f);
        return Sounding.Stretch(0.34).Ring(166 * sheet, 0.11, 0.24).Ring(397 * sheet, 0.2, -0.14).Ring(731 * sheet, 0.17, 0.11)
            .Ring(1313 * sheet, 0.14, -0.07).Ring(2290 * sheet, 0.1, 0.04)
            .Hiss(chance, 2600, 0.7, 0.0004, 0.014, 0.14).Rounded();
    }
}
