using Engine;

namespace Vimbrel.Content;

public static class Spider
{
    /// <summary>Makes the figure; all its copies share one mesh, material and controller.</summary>
    public static Figure Build()
    {
        var thing = new SceneObject("Spider");
        var skin = new SceneObject("Skin").Add<SkinnedRenderer>();
        skin.Transform.SetParent(thing.Transform);
        return new Figure(thing, skin, thing.Add<Animator>());
    }
}
