namespace Vimbrel.Content;

/// <summary>Creates the game's friendly characters. Characters of one kind share their mesh, material and controller.</summary>
public static class Friends
{
    /// <summary>
    /// Creates a small paper lamp, 0.35 units high, with its origin at its centre. The shader property "_GlowAmt" sets how much the lamp
    /// glows. Its blend shapes are "Brow" and "Mouth".
    /// </summary>
    public static Figure Lamp() => FoldedKind.Make("Lamp", "_GlowAmt", 0.22f, static () =>
    {
        var rig = new LampRig();
        return (rig.Puppet, LampBody.Make(rig.Puppet), LampController.Make(new LampMoves(rig)));
    });

    /// <summary>
    /// Creates the wind-up man. Folded up, he is 1 unit high and 3.2 wide, and only his hat is visible; standing, he is 3.1 units tall.
    /// Attachment points: "Hat", "Key", "Head". The walk clip fits a speed of 3 units per second and calls StepHandler(foot).
    /// </summary>
    public static Figure TrainMan() => FoldedKind.Make("Wind-up man", "_GlowAmt", 0f, static () =>
    {
        var rig = new TrainManRig();
        return (rig.Puppet, TrainManBody.Make(rig.Puppet), TrainManController.Make(new TrainManMoves(rig)));
    });

    /// <summary>
    /// Creates a person with the hero's skeleton but other clothes. Persons with the same clothes share their mesh, material and
    /// controller.
    /// </summary>
    internal static Figure Person(Clothes worn) => FoldedKind.Make(worn.Name, "_GlowAmt", 0f, () =>
    {
        var rig = new HeroRig();
        return (rig.Puppet, FolkBody.Fold(rig.Puppet, worn), FolkMoves.Make(rig, worn));
    });
}
