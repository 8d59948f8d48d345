namespace Vimbrel.Content;

/// <summary>
/// Creates the game's enemies, folded from dark paper, with a bright mark that shows where to hit. Enemies of one kind share their mesh,
/// material and controller.
/// </summary>
public static class Foes
{
    /// <summary>
    /// Creates a spider, 1.3 units wide and 0.6 high, which descends on its own thread. The shader property "_Cutout" fades the spider.
    /// Attachment points: "Head", "Tail" and "TailTip", from which it shoots webs. The walk clip fits a speed of 2.1 units per second.
    /// </summary>
    public static Figure Spider() => FoldedKind.MakeFoe("Spider", "_Cutout", 1f, static () =>
    {
        var rig = new SpiderRig();
        return (rig.Puppet, SpiderBody.Fold(rig.Puppet), SpiderController.Make(new SpiderMoves(rig)));
    });

    /// <summary>
    /// Creates a rat that looks 1.2 units out of its hole. The shader hides everything below the height "_DigCutoffHeight". Attachment
    /// points: "Head", "Jaw". The rat's clips call HandleAnimationEvent with the texts "Sneeze" and "Jump".
    /// </summary>
    public static Figure Rat() => FoldedKind.MakeFoe("Rat", "_DigCutoffHeight", 0f, static () =>
    {
        var rig = new RatRig();
        return (rig.Puppet, RatBody.Fold(rig.Puppet), RatController.Make(new RatMoves(rig)));
    });

    /// <summary>
    /// Creates a tentacle, 4 units tall, with the same reach when it attacks. The shader hides everything below the height
    /// "_DigCutoffHeight". Attachment points: "Stem1" at the ground to "Stem12", and "Head", the bud that can be hit.
    /// </summary>
    public static Figure Tentacle() => FoldedKind.MakeFoe("Tentacle", "_DigCutoffHeight", 0f, static () =>
    {
        var rig = new TentacleRig();
        return (rig.Puppet, TentacleBody.Fold(rig.Puppet), TentacleController.Make(new TentacleMoves(rig)));
    });

    /// <summary>
    /// Creates the stoker, 2 units tall, with a shovel of the same length. Attachment points: "Head", "LeftHand", "RightHand". Animator
    /// states: "Idle", and "SpinAttack", which is followed by "Dizzy".
    /// </summary>
    public static Figure Stoker() => FoldedKind.MakeFoe("Stoker", "_Opacity", 1f, static () =>
    {
        var rig = new StokerRig();
        return (rig.Puppet, StokerBody.Make(rig.Puppet), StokerController.Make(new StokerMoves(rig)));
    });

    /// <summary>
    /// Creates the crushing boss: a toad in a ruff, 2.4 units wide, which drops from above the stage and sings. The boss can be hit while
    /// it lies on its back. Attachment points: "Hips", "Chest", "Head", "Jaw".
    /// </summary>
    public static Figure Boss() => FoldedKind.MakeFoe("Boss", "_Opacity", 1f, static () =>
    {
        var rig = new BossRig();
        return (rig.Puppet, BossBody.Fold(rig.Puppet).CanSing(0.45f, 1.45f, 0.4f), BossController.Make(new BossMoves(rig)));
    });
}
