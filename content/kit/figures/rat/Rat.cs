using Engine;

namespace Vimbrel.Content;

/// <summary>The burrowing rat: 1.2 units of it look out of the ground.</summary>
public static class Rat
{
    private static Parts? parts;

    static Rat() => CleanStart.Register(static () => parts = null);

    private static Parts Shared => parts ??= new Parts(new RatRig());

    /// <summary>
    /// Makes a rat in its hole; all rats share their mesh, material and controller. Its material hides what lies below "_DigCutoffHeight".
    /// Points: "Head", "Jaw". Its clips call HandleAnimationEvent with the texts "Sneeze" and "Jump".
    /// </summary>
    public static Figure Build()
    {
        var rig = Shared.Rig.Puppet;
        var rat = new SceneObject("Rat");
        var skin = rig.Dress(rat, rig.Build(rat.Transform), Shared.Body, Shared.Card);
        var animator = rat.Add<Animator>();
        animator.Controller = Shared.Moves;
        return new Figure(rat, skin, animator);
    }

    /// <summary>What all rats share, made once.</summary>
    private sealed class Parts(RatRig rig)
    {
        public RatRig Rig { get; } = rig;
        public Mesh Body { get; } = RatBody.Fold(rig.Puppet);
        public Material Card { get; } = FoePaper.Card("Rat", "_DigCutoffHeight", 0f);
        public AnimatorController Moves { get; } = RatController.Make(new RatMoves(rig));
    }
}
