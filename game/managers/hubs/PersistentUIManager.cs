using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;

/// <summary>Holds the interface elements that outlast scene changes.</summary>
public sealed class PersistentUIManager : Component
{
    public BundleMapping? buttonHintsBundle;

    private static readonly Singleton<PersistentUIManager> Single = new(perScene: false, static manager => manager.Initialize(), Create);

    private SavingIndicator? savingIndicator;
    private LoadingIndicator? loadingIndicator;
    private PerformanceMonitor? performanceMonitor;

    /// <summary>Null while the manager's template is loading.</summary>
    public static PersistentUIManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;
    public static SavingIndicator? SavingIndicator => Instance is { } manager ? manager.Find(ref manager.savingIndicator) : null;
    public static LoadingIndicator? LoadingIndicator => Instance is { } manager ? manager.Find(ref manager.loadingIndicator) : null;
    public static PerformanceMonitor? PerformanceMonitor => Instance is { } manager ? manager.Find(ref manager.performanceMonitor) : null;

    public static void EnsureExistence() => Single.Ensure();

    public static void ToggleFPSCounter()
    {
        var option = SaveManager.Configuration.CheatPerformanceMonitor;
        option.Value = !option.Value;
    }

    public void HandleTogglePerformanceMonitor(bool active) => Find(ref performanceMonitor)?.Object.SetActive(active);

    protected override void OnStart() => Single.Claim(this, "persistent UI Managers");

    private static async Task<PersistentUIManager?> Create()
    {
        var manager = await ManagerManager.CreateManager<PersistentUIManager>(ManagerManager.MobileVariantName);
        manager.OrNull()?.Name = nameof(PersistentUIManager);
        return manager;
    }

    private void Initialize()
    {
        Transform.SetParent(ManagerRoot.PersistentRoot, keepWorldPlacement: false);
        var option = SaveManager.Configuration.CheatPerformanceMonitor;
        option.OnValueChanged += HandleTogglePerformanceMonitor;
        HandleTogglePerformanceMonitor(option.Value);
    }

    /// <summary>Includes inactive children, because these elements are deactivated while they aren't needed.</summary>
    private T? Find<T>(ref T? known) where T : Component
    {
        if (!known.Exists()) known = GetInChildren<T>(includeInactive: true);
        return known;
    }
}
