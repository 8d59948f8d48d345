using Engine;

/// <summary>Owns the fader that covers the screen during transitions.</summary>
public sealed class ScreenFadeManager : Component
{
    private static readonly Singleton<ScreenFadeManager> Single =
        new(perScene: false, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<ScreenFadeManager>());

    private ScreenFader? screenFader;

    /// <summary>Null until the manager's template has been loaded at start-up.</summary>
    public static ScreenFadeManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;
    public static ScreenFader? ScreenFader => Instance?.screenFader.OrNull();
    public static bool IsFading => ScreenFader?.IsFading == true;

    /// <summary>Whether the scene is completely covered. Also true without a fader, so that callers don't wait forever.</summary>
    internal static bool IsCovered => ScreenFader is not { } fader || fader.IsCovered;

    /// <summary>Whether the screen is black. Still true after a fade-in has been requested, until the fade-in starts.</summary>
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
