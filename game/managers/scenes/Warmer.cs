/// <summary>Creates the managers that a level or the whole game needs.</summary>
public static class Warmer
{
    public static void WarmScene() => WarmSceneManagers();

    public static void WarmSceneManagers()
    {
        // SceneManager also requests this manager when a level of the game world has loaded, so
        // either request may come first.
        ActivatableManager.EnsureExistence();
        CameraManager.EnsureExistence();
        CombatManager.EnsureExistence();
        DialogueManager.EnsureExistence();
        HarmableManager.EnsureExistence();
        IngameUIManager.EnsureExistence();
        InventoryManager.EnsureExistence();
        NavMeshManager.EnsureExistence();
        PlayerManager.EnsureExistence();
        PoolManager.EnsureExistence();
        TriggerManager.EnsureExistence();
    }

    /// <summary>
    /// These managers serve the whole game instead of one level. ScreenFadeManager, for example,
    /// attaches itself to the persistent root when it initializes. SceneManager isn't requested
    /// here, because its own Prepare method creates it at start-up.
    /// </summary>
    public static void WarmPersistentManagers()
    {
        AchievementManager.EnsureExistence();
        AudioListenerManager.EnsureExistence();
        InputManager.EnsureExistence();
        LocalizationManager.EnsureExistence();
        ObjectiveManager.EnsureExistence();
        QuenbyCore.Persistence.PersistenceManager.EnsureExistence();
        SaveManager.EnsureExistence();
        ScreenFadeManager.EnsureExistence();
        VariableManager.EnsureExistence();
    }

    /// <summary>
    /// Covers what is needed once per application; the managers of a level are requested separately
    /// through WarmScene.
    /// </summary>
    public static void WarmApplication()
    {
        WarmPersistentManagers();
        WarmShaders();
    }

    public static void WarmShaders()
    {
    }
}
