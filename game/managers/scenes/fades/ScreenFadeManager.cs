using Engine;

/// <summary>Holds what covers the screen on the way from scene to scene.</summary>
public sealed class ScreenFadeManager : Component
{
    private static readonly Singleton<ScreenFadeManager> Single =
        new(perScene: false, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<ScreenFadeManager>());

    private ScreenFader? screenFader;

    /// <summary>Missing only until start-up has opened its template.</summary>
    public static ScreenFadeManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;
    public static ScreenFader? ScreenFader => Instance?.screenFader.OrNull();
    public static bool IsFading => ScreenFader?.IsFading == true;

    /// <summary>Nothing can be seen of the scene; without a fader nobody is kept waiting for that.</summary>
    internal static bool IsCovered => ScreenFader is not { } fader || fader.IsCovered;

    /// <summary>The screen is black, also when the picture is about to return.</summary>
    internal static bool HidesPicture => HasInstance && ScreenFader is { T: 1f };

    public static void EnsureExistence() => Single.Ensure();

    protected override void OnStart() => Single.Claim(this, "Screeen Fade Managers");

    private void Initialize()
    {
        Object.Name = nameof(ScreenFadeManager);
        screenFader = Get<ScreenFader>();
        Transform.SetParent(ManagerRoot.PersistentRoot, keepWorldPlacement: false);
    }
}
