using Engine;
using Version = QuenbyCore.Versioning.Version;

/// <summary>Functions that are only needed on phones and tablets.</summary>
public static class MobileManager
{
    /// <summary>Metadata key of builds for demonstration devices in shops.</summary>
    public const string RETAIL_DEMO_METADATA_KEY = "RetailDemo";

    public const string OSTRELLE_KEY = "Ostrelle";

    /// <summary>Screen height in inches above which a device counts as a tablet.</summary>
    public const float TABLETSCREENHEIGHT = 4f;

    private const float TabletShape = 1.4f;

    private static DisplayMode nativeResolution;

    static MobileManager() => CleanStart.Register(static () => nativeResolution = default);

    /// <summary>
    /// The native resolution of the screen. Determined from the display's modes if the start-up step for mobile devices hasn't stored it.
    /// </summary>
    public static DisplayMode NativeResolution
    {
        get => nativeResolution is { Width: > 0, Height: > 0 } ? nativeResolution : VimbrelConfiguration.GetNativeResolution();
        set => nativeResolution = value;
    }

    public static bool IsTablet => (float)Display.Width / Display.Height < TabletShape || PhysicalScreenHeight > TABLETSCREENHEIGHT;

    /// <summary>Height of the screen in inches, or 0 if its pixel density is unknown.</summary>
    public static float PhysicalScreenHeight => Display.Dpi > 0f ? NativeResolution.Height / Display.Dpi : 0f;

    /// <summary>Pixels per inch of the rendered image, whose resolution may be lower than that of the screen.</summary>
    public static float DPI => PhysicalScreenHeight > 0f ? Display.Height / PhysicalScreenHeight : 0f;

    public static void InitializeMobile()
    {
        Application.AllowsSleep = false;
        Application.FocusChanged += OnFocusChanged;
        SaveManager.OnMemoryWrite += OnMemoryWrite;
        NativeResolution = Display.Mode;
    }

    /// <summary>Writes each snapshot to disk immediately, because the system may end the game at any time.</summary>
    public static void OnMemoryWrite(WriteState state)
    {
        if (state == WriteState.WriteComplete) SaveManager.Instance.ForceFlushToDisk();
    }

    /// <summary>
    /// Opens the pause menu when the game loses the focus, for example to a phone call. Quits the game on demonstration devices.
    /// </summary>
    public static void OnFocusChanged(bool focus)
    {
        if (!focus && IngameUIManager.Exists && PlayerManager.PlayerManagerAndPlayerExists && !TimeManager.IsPaused
            && !SceneManager.IsUnderWay)
        {
            TimeManager.Instance.PauseGame();
            IngameUIManager.PauseMenu?.SetActive(true);
        }

        if (Version.Metadata.ContainsKey(RETAIL_DEMO_METADATA_KEY)) Application.Quit();
    }
}
