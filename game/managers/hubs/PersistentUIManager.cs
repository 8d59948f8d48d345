using Engine;
using QuenbyCore.Assets;

/// <summary>Holds what stays on the screen from scene to scene.</summary>
public sealed class PersistentUIManager : Component
{
    /// <summary>Where the pictures of buttons lie.</summary>
    public BundleMapping? buttonHintsBundle;

    private static readonly Singleton<PersistentUIManager> Single = new(perScene: false, static manager => manager.Initialize(),
        static () => ManagerManager.CreateManager<PersistentUIManager>(ManagerManager.MobileVariantName));

    private SavingIndicator? savingIndicator;
    private LoadingIndicator? loadingIndicator;

    /// <summary>Missing only while its template is still loading.</summary>
    public static PersistentUIManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;
    public static SavingIndicator? SavingIndicator => Instance?.savingIndicator.OrNull();
    public static LoadingIndicator? LoadingIndicator => Instance?.loadingIndicator.OrNull();

    public static void EnsureExistence() => Single.Ensure();

    private void Initialize()
    {
        savingIndicator = GetInChildren<SavingIndicator>(includeInactive: true);
        loadingIndicator = GetInChildren<LoadingIndicator>(includeInactive: true);
        Transform.SetParent(ManagerRoot.PersistentRoot, keepWorldPlacement: false);
    }
}
