namespace Vimbrel.Content;

/// <summary>
/// The game's foes, folded from darker paper with one bright mark that says where to hit.
/// Each call makes one; all of a kind share their mesh, material and controller.
/// </summary>
public static class Foes
{
    /// <summary>
    /// 1.3 units across, 0.6 high; it comes down on a thread of its own. Fades by "_Cutout".
    /// Points: "Head", "Tail" and, where webs leave it, "TailTip". Its walk is made for 2.1 units a second.
    /// </summary>
    public static Figure Spider() => FoldedKind.MakeFoe("Spider", "_Cutout", 1f, static () =>
    {
        var rig = new SpiderRig();
        return (rig.Puppet, SpiderBody.Fold(rig.Puppet), SpiderController.Make(new SpiderMoves(rig)));
    });

    /// <summary>
    /// A rat in its hole, out of which 1.2 units of it look. What lies below "_DigCutoffHeight" is hidden.
    /// Points: "Head", "Jaw". Its clips call HandleAnimationEvent with the texts "Sneeze" and "Jump".
    /// </summary>
    public static Figure Rat() => FoldedKind.MakeFoe("Rat", "_DigCutoffHeight", 0f, static () =>
    {
        var rig = new RatRig();
        return (rig.Puppet, RatBody.Fold(rig.Puppet), RatController.Make(new RatMoves(rig)));
    });

    /// <summary>
    /// 4 units tall, and as long when it strikes. What lies below "_DigCutoffHeight" is hidden.
    /// Points: "Stem1" at the ground to "Stem12", and "Head", the bud to hit.
    /// </summary>
    public static Figure Tentacle() => FoldedKind.MakeFoe("Tentacle", "_DigCutoffHeight", 0f, static () =>
    {
        var rig = new TentacleRig();
        return (rig.Puppet, TentacleBody.Fold(rig.Puppet), TentacleController.Make(new TentacleMoves(rig)));
    });

    /// <summary>
    /// The stoker, 2 units tall, with a shovel as long as himself. Points: "Head", "LeftHand", "RightHand". His states are "Idle",
    /// "SpinAttack", after which he reels, and "Dizzy".
    /// </summary>
    public static Figure Stoker() => FoldedKind.MakeFoe("Stoker", "_Opacity", 1f, static () =>
    {
        var rig = new StokerRig();
        return (rig.Puppet, StokerBody.Make(rig.Puppet), StokerController.Make(new StokerMoves(rig)));
    });

    /// <summary>
    /// The crushing boss: a toad in a ruff, 2.4 units across, who drops from the flies and sings. Struck when he lies on his back.
    /// Points: "Hips", "Chest", "Head", "Jaw".
    /// </summary>
    public static Figure Boss() => FoldedKind.MakeFoe("Boss", "_Opacity", 1f, static () =>
    {
        var rig = new BossRig();
        return (rig.Puppet, BossBody.Fold(rig.Puppet).CanSing(0.45f, 1.45f, 0.4f), BossController.Make(new BossMoves(rig)));
    });
}
