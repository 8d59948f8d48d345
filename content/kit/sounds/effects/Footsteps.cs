namespace Vimbrel.Content;

/// <summary>A small foot in a paper shoe, on what there is to walk on. No two steps are alike.</summary>
internal static class Footsteps
{
    public static float[] OnCard(Chance chance)
    {
        var sound = Sounding.Stretch(0.2);
        sound.Ring(96 * chance.About(0.06f), 0.075, 0.30).Ring(171 * chance.About(0.06f), 0.05, 0.20).Hiss(chance, 430, 0.8, 0.0015, 0.05, 0.30);
        // The sole bends, and the card below gives a little.
        return sound.Crackle(chance, 2300, 6, 0.06, 0.10, 0.012).Hiss(chance, 2100 * chance.About(0.15f), 0.6, 0.014, 0.045, 0.05, 0.02).Rounded();
    }

    public static float[] OnWood(Chance chance)
    {
        var sound = Sounding.Stretch(0.24);
        var plank = chance.About(0.09f);
        Knock(0, 1);
        Knock(chance.Between(0.035f, 0.055f), 0.35);
        return sound.Rounded();

        // First the heel, then the toe.
        void Knock(double at, double force) => sound.Ring(148 * plank, 0.10, 0.30 * force, at).Ring(239 * plank, 0.085, 0.26 * force, at).Ring(418 * plank, 0.055, 0.18 * force, at)
            .Ring(742 * plank, 0.03, 0.10 * force, at).Hiss(chance, 1700, 0.7, 0.0004, 0.012, 0.16 * force, at);
    }

    public static float[] OnStone(Chance chance)
    {
        var sound = Sounding.Stretch(0.18);
        sound.Ring(122 * chance.About(0.05f), 0.04, 0.22).Hiss(chance, 330, 0.8, 0.001, 0.03, 0.24).Hiss(chance, 2500 * chance.About(0.12f), 0.8, 0.0003, 0.016, 0.26);
        return sound.Ring(1180 * chance.About(0.08f), 0.018, 0.08).Crackle(chance, 4200, 8, 0.07, 0.07, 0.01).Rounded();
    }
}
