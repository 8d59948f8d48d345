namespace Vimbrel.Content;

/// <summary>Synthesizes the sounds of the interface, on a toy piano and a piece of wood, in the key of the town square's waltz.</summary>
internal static class Signs
{
    public static float[] Move(Chance chance) => Sounding.Stretch(0.12).Add(Percussion.Wood(1180 * chance.About(0.05f), 0.6, chance));

    public static float[] Choose(Chance chance) =>
        Sounding.Stretch(0.8).Add(Percussion.Wood(880, 0.7, chance)).Add(ToyPiano.Play(Tune.Key("F5"), 0.6, chance), 0.004)
            .Add(ToyPiano.Play(Tune.Key("C6"), 0.65, chance), 0.075);

    public static float[] Back(Chance chance) =>
        Sounding.Stretch(0.7).Add(Percussion.Wood(660, 0.7, chance)).Add(ToyPiano.Play(Tune.Key("C5"), 0.55, chance), 0.004)
            .Add(ToyPiano.Play(Tune.Key("F4"), 0.55, chance), 0.075);

    /// <summary>Sound of a sheet of card that unfolds.</summary>
    public static float[] Unfold(Chance chance) => Sounding.Stretch(0.2)
        .Rush(chance, 0.16, 0.8, 0.3, static t => (900 + 1900 * t, System.Math.Sin(System.Math.PI * System.Math.Pow(t, 0.6))))
        .Ring(210, 0.03, 0.2, 0.13).Hiss(chance, 2600, 0.8, 0.001, 0.02, 0.3, 0.13).Rounded();

    /// <summary>Sound of a sheet of card that folds up.</summary>
    public static float[] Fold(Chance chance) => Sounding.Stretch(0.18)
        .Rush(chance, 0.12, 0.8, 0.28, static t => (2600 - 1700 * t, System.Math.Sin(System.Math.PI * System.Math.Pow(t, 0.8))))
        .Ring(150, 0.04, 0.3, 0.1).Hiss(chance, 1500, 0.8, 0.001, 0.025, 0.3, 0.1).Rounded();
}
