using System;
using Engine;
using QuenbyCore.Async;
using QuenbyCore.Utility;

/// <summary>Brings saved levels back to life.</summary>
public sealed class SaveManager : Component
{
    private static readonly Singleton<SaveManager> Single = new(perScene: false, static manager => manager.Initialize());

    private static VimbrelConfiguration? configuration;

    private readonly GuardedAction onPreLoad = new();
    private readonly GuardedAction onPostLoad = new();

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

    public static void EnsureExistence() => Single.Ensure();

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
