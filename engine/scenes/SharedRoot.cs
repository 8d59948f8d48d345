using System.Linq;

namespace Engine;

/// <summary>
/// A root object of a fixed name under which others gather, made when it is missing: one in the active scene, or one that
/// is kept through the whole run.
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
            // Also one that a scene brought along: it would take everyone below it into the grave.
            if (!perScene) Scenes.Keep(latest);
            return latest.Transform;
        }
    }

    private SceneObject? Find() => perScene
        ? Scenes.Active.Roots.FirstOrDefault(root => root.Exists() && root.ActiveSelf && root.Name == name)
        : SceneObject.Find(name);
}
