using Engine;

/// <summary>Holds what covers the screen on the way from scene to scene.</summary>
public sealed class ScreenFadeManager : Component
{
    private static readonly Singleton<ScreenFadeManager> Single =
        new(perScene: false, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<ScreenFadeManager>());

    private ScreenFader? screenFader;

    /// <summary>Missing only while its template is still loading.</summary>
    public static ScreenFadeManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;
    public static ScreenFader? ScreenFader => Instance?.screenFader.OrNull();
    public static bool IsFading => ScreenFader?.IsFading == true;

    public static void EnsureExistence() => Single.Ensure();

    private void Initialize()
    {
        screenFader = Get<ScreenFader>();
        Transform.SetParent(ManagerRoot.PersistentRoot);
    }
}
