using Engine;

namespace Vimbrel.Content;

/// <summary>The spider: 1.3 units across, 0.6 high. It comes down on a thread of its own.</summary>
public static class Spider
{
    private static Parts? parts;

    static Spider() => CleanStart.Register(static () => parts = null);

    private static Parts Shared => parts ??= new Parts(new SpiderRig());

    /// <summary>
    /// Makes a spider; all spiders share their mesh, material and controller. Its material fades by "_Cutout".
    /// Points: "Head", "Tail" and, where webs leave it, "TailTip". Its walk is made for 2.1 units a second.
    /// </summary>
    public static Figure Build()
    {
        var rig = Shared.Rig.Puppet;
        var spider = new SceneObject("Spider");
        var skin = rig.Dress(spider, rig.Build(spider.Transform), Shared.Body, Shared.Card);
        var animator = spider.Add<Animator>();
        animator.Controller = Shared.Moves;
        return new Figure(spider, skin, animator);
    }

    /// <summary>What all spiders share, made once.</summary>
    private sealed class Parts(SpiderRig rig)
    {
        public SpiderRig Rig { get; } = rig;
        public Mesh Body { get; } = SpiderBody.Fold(rig.Puppet);
        public Material Card { get; } = FoePaper.Card("Spider", "_Cutout", 1f);
        public AnimatorController Moves { get; } = SpiderController.Make(new SpiderMoves(rig));
    }
}
