using Engine;
using Version = QuenbyCore.Versioning.Version;

/// <summary>What phones and tablets need beyond other machines.</summary>
public static class MobileManager
{
    /// <summary>Noted in builds for shops' demonstration machines.</summary>
    public const string RETAIL_DEMO_METADATA_KEY = "RetailDemo";

    public const string OSTRELLE_KEY = "Ostrelle";

    /// <summary>In inches: what is higher is a tablet.</summary>
    public const float TABLETSCREENHEIGHT = 4f;

    private const float TabletShape = 1.4f;

    private static DisplayMode nativeResolution;

    static MobileManager() => CleanStart.Register(static () => nativeResolution = default);

    /// <summary>The screen's own, also where no mobile step has recorded it.</summary>
    public static DisplayMode NativeResolution
    {
        get => nativeResolution is { Width: > 0, Height: > 0 } ? nativeResolution : VimbrelConfiguration.GetNativeResolution();
        set => nativeResolution = value;
    }

    public static bool IsTablet => (float)Display.Width / Display.Height < TabletShape || PhysicalScreenHeight > TABLETSCREENHEIGHT;

    /// <summary>In inches; 0 when nobody knows how dense the screen is.</summary>
    public static float PhysicalScreenHeight => Display.Dpi > 0f ? NativeResolution.Height / Display.Dpi : 0f;

    /// <summary>Of the picture as it is drawn now, which may be coarser than the screen.</summary>
    public static float DPI => PhysicalScreenHeight > 0f ? Display.Height / PhysicalScreenHeight : 0f;

    public static void InitializeMobile()
    {
        Application.AllowsSleep = false;
        Application.FocusChanged += OnFocusChanged;
        SaveManager.OnMemoryWrite += OnMemoryWrite;
        NativeResolution = Display.Mode;
    }

    /// <summary>The system may end the game at any time, so whatever is remembered is written, too.</summary>
    public static void OnMemoryWrite(WriteState state)
    {
        if (state == WriteState.WriteComplete) SaveManager.Instance.ForceFlushToDisk();
    }

    /// <summary>A call comes in: the game waits. The player resumes it himself.</summary>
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
