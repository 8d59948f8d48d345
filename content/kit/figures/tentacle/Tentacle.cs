using Engine;

namespace Vimbrel.Content;

/// <summary>The tentacle: 4 units tall, and as long when it strikes.</summary>
public static class Tentacle
{
    private static Parts? parts;

    static Tentacle() => CleanStart.Register(static () => parts = null);

    private static Parts Shared => parts ??= new Parts(new TentacleRig());

    /// <summary>
    /// Makes a tentacle below the ground; all share their mesh, material and controller. Its material hides what lies below "_DigCutoffHeight".
    /// Points: "Stem1" at the ground to "Stem12", and "Head", the bud to hit.
    /// </summary>
    public static Figure Build()
    {
        var rig = Shared.Rig.Puppet;
        var tentacle = new SceneObject("Tentacle");
        var skin = rig.Dress(tentacle, rig.Build(tentacle.Transform), Shared.Body, Shared.Card);
        var animator = tentacle.Add<Animator>();
        animator.Controller = Shared.Moves;
        return new Figure(tentacle, skin, animator);
    }

    /// <summary>What all tentacles share, made once.</summary>
    private sealed class Parts(TentacleRig rig)
    {
        public TentacleRig Rig { get; } = rig;
        public Mesh Body { get; } = TentacleBody.Fold(rig.Puppet);
        public Material Card { get; } = FoePaper.Card("Tentacle", "_DigCutoffHeight", 0f);
        public AnimatorController Moves { get; } = TentacleController.Make(new TentacleMoves(rig));
    }
}
