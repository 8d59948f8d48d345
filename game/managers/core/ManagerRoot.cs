using Engine;

/// <summary>The two parent objects of all managers, which the game shares with the core library.</summary>
public static class ManagerRoot
{
    public const string PERSISTENT_NAME = QuenbyCore.LegacyManagers.ManagerRoot.PERSISTENT_NAME;
    public const string SCENE_NAME = QuenbyCore.LegacyManagers.ManagerRoot.SCENE_NAME;

    public static Transform PersistentRoot => QuenbyCore.LegacyManagers.ManagerRoot.PersistentRoot;

    /// <summary>The parent of the active scene's managers. It is destroyed with its scene.</summary>
    public static Transform SceneRoot => QuenbyCore.LegacyManagers.ManagerRoot.SceneRoot;
}
