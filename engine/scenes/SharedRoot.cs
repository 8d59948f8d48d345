using System.Linq;

namespace Engine;

/// <summary>
/// A root object with a fixed name, to which other objects are added as children. Created when needed, either once per scene or once for
/// the whole game.
/// </summary>
public sealed class SharedRoot
{
    private readonly string name;
    private readonly bool perScene;
    private SceneObject? latest;

    public SharedRoot(string name, bool perScene)
    {
        this.name = name;
        this.perScene = perScene;
        CleanStart.Register(() => latest = null);
    }

    public Transform Transform
    {
        get
        {
            if (latest.Exists() && (!perScene || latest.IsInActiveScene)) return latest.Transform;
            latest = Find() ?? new SceneObject(name);
            // A root object that was found in a scene is also kept, because its children would otherwise be destroyed with that scene.
            if (!perScene) Scenes.Keep(latest);
            return latest.Transform;
        }
    }

    private SceneObject? Find() => perScene
        ? Scenes.Active.Roots.FirstOrDefault(root => root.Exists() && root.ActiveSelf && root.Name == name)
        : SceneObject.Find(name);
}
