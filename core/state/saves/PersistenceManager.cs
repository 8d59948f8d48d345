using Engine;
using QuenbyCore.Async;
using QuenbyCore.LegacyManagers;
using QuenbyCore.ProjectSettings;

namespace QuenbyCore.Persistence;

/// <summary>The permanent data: the settings of this device, those of the player, and the save games.</summary>
public sealed class PersistenceManager : Component
{
    private static readonly Singleton<PersistenceManager> Single = new(perScene: false, static manager => manager.Initialize());

    private Storage localStorage = null!;
    private Storage roamingStorage = null!;
    private SaveData saveData = null!;
    private bool configurationInitialized;
    private AsyncResult<bool>? saveDataInitialized;

    public static PersistenceManager Instance => Single.Ensure()!;
    public static string PersistentDataPath => Folders.PersistentData;
    public static string ProductName => Versioning.Version.ProductName;
    public static int PersistenceVersion => PersistenceSettings.PersistenceVersion;

    public static Storage LocalStorage => Configured.localStorage;
    public static Storage RoamingStorage => Configured.roamingStorage;

    /// <summary>The save games, once their storage is ready.</summary>
    public static AsyncResult<SaveData> SaveData
    {
        get
        {
            var manager = Instance;
            var initialized = manager.saveDataInitialized ??= manager.saveData.Initialize();
            if (initialized.IsCompleted && initialized.Result) return new InstantAsyncResult<SaveData>(manager.saveData);
            return SemaphoreAsyncResult<SaveData>.Run(() =>
            {
                initialized.WaitOne();
                return manager.saveData;
            });
        }
    }

    private static PersistenceManager Configured
    {
        get
        {
            var manager = Instance;
            if (!manager.configurationInitialized) manager.configurationInitialized = manager.localStorage.Initialize();
            return manager;
        }
    }

    public static void EnsureExistence() => Single.Ensure();
    public static void EnsureConfigInitialized() => _ = Configured;
    public static void EnsureSaveDataInitialized() => _ = SaveData;

    /// <summary>Makes the next access read the list of save games again.</summary>
    public static void UnloadSaveData() => Instance.saveDataInitialized = null;

    public static AsyncResult<bool> DeleteAllSaveData() => Instance.saveData.DeleteAllAsync();

    /// <summary>Replaces the storage of save games. Tests use this to simulate a slow or failing disk.</summary>
    public void UseSaveData(SaveData store) => (saveData, saveDataInitialized) = (store, null);

    public void Setup()
    {
        configurationInitialized = false;
        saveDataInitialized = null;
        localStorage = new PreferencesStorage(DataLocality.Local);
        roamingStorage = new PreferencesStorage(DataLocality.Roaming);
        saveData = new PreferencesSaveData(ProductName, PersistenceVersion);
    }

    protected override void OnStart() => Single.Claim(this, "Persistence Managers");

    protected override void OnQuit()
    {
        if (!ReferenceEquals(Single.Current, this)) return;
        localStorage.Save();
        roamingStorage.Save();
    }

    private void Initialize()
    {
        ManagerRoot.Add(Transform, ManagerEnvironmentType.Global);
        Setup();
    }
}
