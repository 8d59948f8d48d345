using Engine;

namespace QuenbyCore.LegacyManagers;

/// <summary>The two parent objects of all managers: one persists for the program run, one belongs to the active scene.</summary>
public static class ManagerRoot
{
    public const string PERSISTENT_NAME = "Managers (Persistent)";
    public const string SCENE_NAME = "Managers (Scene)";

    private static readonly SharedRoot Persistent = new(PERSISTENT_NAME, perScene: false);
    private static readonly SharedRoot OfScene = new(SCENE_NAME, perScene: true);

    public static Transform PersistentRoot => Persistent.Transform;
    public static Transform SceneRoot => OfScene.Transform;

    public static void Add(Transform transform, ManagerEnvironmentType environmentType) =>
        Add(transform, environmentType == ManagerEnvironmentType.Global ? PersistentRoot : SceneRoot);

    public static void Add(Transform transform, Transform root) => transform.SetParent(root, keepWorldPlacement: false);
}
