namespace QuenbyCore.Identifiable;

/// <summary>
/// Reserved identifiers, which components in a level never get. Save games contain them: "Global" identifiers belong to the whole game,
/// "Scene" ones to a level. Some are unused but stay reserved for older saves.
/// </summary>
public enum Identifier : short
{
    Error = -32768,

    /// <summary>Not set yet.</summary>
    None = 0,

    /// <summary>An object with this identifier is neither registered nor saved.</summary>
    Ignore = -1,

    GlobalInventory = -21,
    GlobalVariableManager = -22,
    GlobalSceneManager = -23,
    GlobalPlayerAppearance = -24,
    GlobalAchievements = -25,
    GlobalHealth = -26,
    GlobalObjectives = -27,
    CollectiblesCollected = -30,

    EditorObject = -100,

    /// <summary>The same number as <see cref="EditorObject"/>. This causes no conflict, because no save contains both.</summary>
    AudioManager = -100,

    ScenePlayerManager = -101,
    ScenePlayerPosition = -102,
    SceneCameraController = -110,

    SceneAudioManager = -120,
    SceneAudioManagerDefaultSnapshot = -121,
    SceneAudioManagerActionSnapshot = -122,
    SceneAudioManagerDefaultSnapshotControlledAudioSource = -123,
    SceneAudioManagerActionSnapshotControlledAudioSource = -124,
    SceneAudioManagerActionSnapshotClockWork = -125,
    SceneAudioManagerActionSnapshotClockWorkControlledAudioSource = -126,
    SceneAudioManagerActionSnapshotEndWorld = -128,
    SceneAudioManagerActionSnapshotEndWorldControlledAudioSource = -129,

    ScenePlayerHealthDeathSnapshotAction = -131,
    ScenePlayerHealthDeathSnapshotIdle = -132,
    ScenePlayerInventoryIdleOpenSnapshot = -133,
    ScenePlayerInventoryActionOpenSnapshot = -134,
    ScenePlayerInventoryIdleCloseSnapshot = -135,
    ScenePlayerInventoryActionCloseSnapshot = -136,
    ScenePlayerInventory = -137,
    ScenePlayerAutoMove = -138,

    SceneDialogueManager = -140,
    SceneUIHealthIndicator = -150,
    SceneUIHealthIndicatorHealth00 = -151,
    SceneUIHealthIndicatorHealth01 = -152,
    SceneUIHealthIndicatorHealth02 = -153,
    SceneUIHealthIndicatorHealth03 = -154,
    SceneUIHealthIndicatorHealth04 = -155,
    SceneTriggerManager = -160,
    SceneUIButtonHintPling = -171,
    SceneUIBlackBars = -181,
    SceneUICamera = -191,
    SceneUIXPSteam = -200,
    SceneUIHealthParticlesAnimator = -201,
    SceneUIHealthAnimator = -202,
    SceneUIHealthTransform = -203,
}
