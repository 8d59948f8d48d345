using Engine;

/// <summary>The two objects under which the game's managers gather; the core's managers use the same ones.</summary>
public static class ManagerRoot
{
    public const string PERSISTENT_NAME = QuenbyCore.LegacyManagers.ManagerRoot.PERSISTENT_NAME;
    public const string SCENE_NAME = QuenbyCore.LegacyManagers.ManagerRoot.SCENE_NAME;

    public static Transform PersistentRoot => QuenbyCore.LegacyManagers.ManagerRoot.PersistentRoot;

    /// <summary>The root of the active scene; it goes with its scene, and every manager under it.</summary>
    public static Transform SceneRoot => QuenbyCore.LegacyManagers.ManagerRoot.SceneRoot;
}
