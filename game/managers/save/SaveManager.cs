using System;
using Engine;
using QuenbyCore.Async;
using QuenbyCore.Persistence;
using QuenbyCore.Utility;

/// <summary>Brings saved levels back to life.</summary>
public sealed class SaveManager : Component
{
    private static readonly Singleton<SaveManager> Single = new(perScene: false, static manager => manager.Initialize());

    private static VimbrelConfiguration? configuration;

    private readonly GuardedAction onPreLoad = new();
    private readonly GuardedAction onPostLoad = new();
    private readonly SafeAction onGlobalLoad = new();
    private readonly SafeAction<WriteState> onMemoryWrite = new();
    private readonly SafeAction<WriteState> onDiskWrite = new();

    static SaveManager() => CleanStart.Register(static () => configuration = null);

    public static SaveManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    /// <summary>The options, read from their storages when first asked for.</summary>
    public static VimbrelConfiguration Configuration => configuration ??= new VimbrelConfiguration();

    /// <summary>The state of a saved level is about to be applied.</summary>
    public static event Action OnPreLoad
    {
        add => Instance.onPreLoad.Subscribe(value);
        remove => Single.Current?.onPreLoad.Unsubscribe(value);
    }

    /// <summary>A level is as it was saved, or as it begins, and every signal has been sent once more.</summary>
    public static event Action OnPostLoad
    {
        add => Instance.onPostLoad.Subscribe(value);
        remove => Single.Current?.onPostLoad.Unsubscribe(value);
    }

    /// <summary>What belongs to the whole game, and not to one level, has been read.</summary>
    public static event Action OnGlobalLoad
    {
        add => Instance.onGlobalLoad.Subscribe(value);
        remove => Single.Current?.onGlobalLoad.Unsubscribe(value);
    }

    public static event Action<WriteState> OnMemoryWrite
    {
        add => Instance.onMemoryWrite.Subscribe(value);
        remove => Single.Current?.onMemoryWrite.Unsubscribe(value);
    }

    public static event Action<WriteState> OnDiskWrite
    {
        add => Instance.onDiskWrite.Subscribe(value);
        remove => Single.Current?.onDiskWrite.Unsubscribe(value);
    }

    /// <summary>Whether the level can begin again as the player entered it.</summary>
    public static bool CanRestart => false;

    /// <summary>The next save is the one to which a restart returns.</summary>
    public bool IsRestartCacheDirty { get; set; }

    public bool HasLoadedGlobal => false;

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Saves with the hero where he stands.</summary>
    public void Save(bool force, Action? callback = null)
    {
    }

    /// <summary>Saves with the hero at the checkpoint.</summary>
    public void Save(CheckPoint checkpoint, bool force, Action? callback = null)
    {
    }

    /// <summary>False when there is nothing new to write.</summary>
    public bool ForceFlushToDisk() => false;

    /// <summary>Begins a new game.</summary>
    public void ClearMemory()
    {
    }

    public AsyncResult<bool> ReadFromDisk(SaveDataHeader header) => new InstantAsyncResult<bool>(false);

    public void LoadGlobal()
    {
    }

    public AsyncResult<bool> LoadAsync()
    {
        Load(preload: false);
        return new InstantAsyncResult<bool>(true);
    }

    public void Load(bool preload) => LoadScene(preload);

    /// <summary>Only a scene with a hero is a level.</summary>
    public void LoadScene(bool preload)
    {
        if (!PlayerManager.PlayerExists || preload) return;
        ActivatableManager.Instance.Propagate();
        onPostLoad.Invoke();
    }

    protected override void OnStart()
    {
        if (Single.Claim(this)) return;
        this.Warning("Multiple Save Managers in scene.");
        Destroy();
    }

    private void Initialize() => Transform.SetParent(ManagerRoot.PersistentRoot);
}
