namespace Vimbrel.Content;

/// <summary>What the game tells the player, on the toy piano and a piece of wood; in the key of the square's waltz.</summary>
internal static class Signs
{
    public static float[] Pickup(Chance chance) =>
        Sounding.Stretch(1.1).Add(ToyPiano.Play(Tune.Key("C6"), 0.55, chance)).Add(ToyPiano.Play(Tune.Key("F6"), 0.6, chance), 0.07).Add(ToyPiano.Play(Tune.Key("A6"), 0.7, chance), 0.14)
            .Add(Percussion.Triangle(0.5, chance), 0.14);

    public static float[] Move(Chance chance) => Sounding.Stretch(0.12).Add(Percussion.Wood(1180, 0.6, chance));

    public static float[] Choose(Chance chance) =>
        Sounding.Stretch(0.8).Add(Percussion.Wood(880, 0.7, chance)).Add(ToyPiano.Play(Tune.Key("F5"), 0.6, chance), 0.004).Add(ToyPiano.Play(Tune.Key("C6"), 0.65, chance), 0.075);

    public static float[] Back(Chance chance) =>
        Sounding.Stretch(0.7).Add(Percussion.Wood(660, 0.7, chance)).Add(ToyPiano.Play(Tune.Key("C5"), 0.55, chance), 0.004).Add(ToyPiano.Play(Tune.Key("F4"), 0.55, chance), 0.075);
}
