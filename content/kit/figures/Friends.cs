namespace Vimbrel.Content;

/// <summary>Those who mean well. All of a kind share their mesh, material and controller.</summary>
public static class Friends
{
    /// <summary>
    /// A little lamp of paper, 0.35 high, around its own middle. It shines by "_GlowAmt"; its blend shapes are "Brow" and "Mouth".
    /// </summary>
    public static Figure Lamp() => FoldedKind.Make("Lamp", "_GlowAmt", 0.22f, static () =>
    {
        var rig = new LampRig();
        return (rig.Puppet, LampBody.Make(rig.Puppet), LampController.Make(new LampMoves(rig)));
    });

    /// <summary>
    /// The wind-up man: folded he is 1 high and all hat, 3.2 across; standing 3.1 tall. Points: "Hat", "Key", "Head".
    /// His walk is made for 3 units a second and calls StepHandler(foot).
    /// </summary>
    public static Figure TrainMan() => FoldedKind.Make("Wind-up man", "_GlowAmt", 0f, static () =>
    {
        var rig = new TrainManRig();
        return (rig.Puppet, TrainManBody.Make(rig.Puppet), TrainManController.Make(new TrainManMoves(rig)));
    });

    /// <summary>Somebody with the knight's bones in other card; whoever wears the same is of one kind.</summary>
    internal static Figure Person(Clothes worn) => FoldedKind.Make(worn.Name, "_GlowAmt", 0f, () =>
    {
        var rig = new HeroRig();
        return (rig.Puppet, FolkBody.Fold(rig.Puppet, worn), FolkMoves.Make(rig, worn));
    });
}
