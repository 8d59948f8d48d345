using Engine;

namespace Vimbrel.Content;

public static class Rat
{
    /// <summary>Makes the figure; all its copies share one mesh, material and controller.</summary>
    public static Figure Build()
    {
        var thing = new SceneObject("Rat");
        var skin = new SceneObject("Skin").Add<SkinnedRenderer>();
        skin.Transform.SetParent(thing.Transform);
        return new Figure(thing, skin, thing.Add<Animator>());
    }
}
