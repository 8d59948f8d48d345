using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// Keeps the game's state in memory, divided into chunks: one for the hero's overall progress and one per visited level. Changes are
/// written to disk. The disk is only read if there is no state in memory. Everything except the disk access runs on the main thread.
/// </summary>
public sealed partial class SaveManager : Component
{
    private static readonly Singleton<SaveManager> Single = new(perScene: false, static manager => manager.Initialize());

    private static VimbrelConfiguration? configuration;

    private readonly GuardedAction onPreLoad = new();
    private readonly GuardedAction onPostLoad = new();
    private readonly GuardedAction onTold = new();
    private readonly GuardedAction onGlobalLoad = new();
    private readonly GuardedAction<WriteState> onMemoryWrite = new();
    private readonly GuardedAction<WriteState> onDiskWrite = new();

    private readonly Dictionary<int, SaveChunk> idToChunk = [];
    private readonly Dictionary<int, BinaryDataSaveChunk> idToBinaryChunk = [];

    private SaveManagerMemoryState memoryState;
    private SaveManagerBinaryMemoryState binaryMemoryState;
    private SaveManagerDiskState diskState;

    static SaveManager() => CleanStart.Register(static () => configuration = null);

    public static SaveManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    /// <summary>The game's options, loaded on first access.</summary>
    public static VimbrelConfiguration Configuration => configuration ??= new VimbrelConfiguration();

    /// <summary>Raised before the state of a saved level is applied.</summary>
    public static event Action OnPreLoad
    {
        add => Instance.onPreLoad.Subscribe(value);
        remove => Single.Current?.onPreLoad.Unsubscribe(value);
    }

    /// <summary>Raised when a level has received its saved or initial state and all signals have been sent again.</summary>
    public static event Action OnPostLoad
    {
        add => Instance.onPostLoad.Subscribe(value);
        remove => Single.Current?.onPostLoad.Unsubscribe(value);
    }

    /// <summary>
    /// Raised when components have loaded their saved state: all components of a level together, or later those that are activated during
    /// the game.
    /// </summary>
    public static event Action OnTold
    {
        add => Instance.onTold.Subscribe(value);
        remove => Single.Current?.onTold.Unsubscribe(value);
    }

    /// <summary>Raised when the state that doesn't belong to a single level has been loaded.</summary>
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

    /// <summary>Whether the level can be restarted in the state in which the player entered it.</summary>
    public static bool CanRestart => Instance.KeepsBeginningOf(SceneManager.Scene);

    public static SaveManagerMemoryState MemoryState => Instance.memoryState;
    public static SaveManagerBinaryMemoryState BinaryMemoryState => Instance.binaryMemoryState;
    public static SaveManagerDiskState DiskState => Instance.diskState;
    public static bool IsMemoryReady => MemoryState == SaveManagerMemoryState.Ready;
    public static bool IsBinaryMemoryReady => BinaryMemoryState == SaveManagerBinaryMemoryState.Ready;
    public static bool IsDiskReady => DiskState == SaveManagerDiskState.Ready;
    public static bool IsReady => IsMemoryReady && IsBinaryMemoryReady && IsDiskReady;

    /// <summary>Whether the current scene is a loaded level in which the hero is alive.</summary>
    public static bool IsGameInitializedAndRunning =>
        PlayerManager.PlayerManagerAndPlayerExists && !PlayerManager.InState(PlayerState.Dying)
        && ActivatableManager.IsManagerLoaded && ActivatableManager.HasPropagated && TimeManager.IsManagerLoaded && !SceneManager.IsMenu;

    /// <summary>Whether there is a game in memory to continue, regardless of the disk.</summary>
    public bool HasMemory => idToChunk.Count > 0;

    public bool HasLevelData => idToChunk.ContainsKey((int)SceneManager.Scene);

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Clears the game in memory and the state of all managers for a new game.</summary>
    public void ClearMemory()
    {
        ForbidSaving();
        DropReading();
        latecomers = new Latecomers();
        ClearChunks();
        beginning = null;
        unwrittenSince = null;
        willForceFlushToDisk = IsRestartCacheDirty = false;
        latestSavedScene = SceneManager.Scene;
        latestMemorySaveTime = Time.SinceStartPrecise;
        ClearGlobalState();
    }

    public void ClearGlobalState()
    {
        foreach (var part in SavedPart.Global.Append(SavedPart.Collectibles).Concat(SavedPart.Hero))
            (part.Owner as IStateClearable)?.ClearState();
    }

    /// <summary>Size of the last snapshot of the current level in bytes.</summary>
    internal long LevelSize => levelDraft.Length;

    /// <summary>Returns the saved game's memory use in bytes.</summary>
    public long GetMemoryUse() =>
        idToChunk.Values.Sum(static chunk => (long)chunk.Capacity) + idToBinaryChunk.Values.Sum(static chunk => (long)chunk.Capacity) +
            dataStream.Capacity;

    public static string ChunkIDToString(int id) => id < 0 ? ((SaveChunkId)id).ToString() : ((SceneIdentifier)id).ToString();

    public override string ToString() => nameof(SaveManager);

    protected override void OnStart() => Single.Claim(this, "Save Managers");

    protected override void OnFrame()
    {
        AnswerRequest();
        UpdateReading();
    }

    protected override void OnAfterFrame()
    {
        TellAwoken();
        RememberFooting();
        UpdateMemoryWrite();
        UpdateDiskWrite();
    }

    /// <summary>
    /// Saves the game when the program ends. During a fight, the last checkpoint is kept. Otherwise, the hero would be back in the same
    /// fight after each death, as weak as he is now.
    /// </summary>
    protected override void OnQuit()
    {
        if (!ReferenceEquals(Single.Current, this)) return;
        if (CanSaveLevel && IsGameInitializedAndRunning && (!CombatManager.InCombat || NeedsSnapshot))
            TakeSnapshot(MakeRequest(force: true, callback: null));
        FlushAtEnd();
    }

    private void Initialize()
    {
        IdentifiableManager.Registered += NoteAwoken;
        latestSavedScene = SceneManager.Scene;
        latestMemorySaveTime = Time.SinceStartPrecise;
        Transform.SetParent(ManagerRoot.PersistentRoot);
        (memoryState, binaryMemoryState) = (SaveManagerMemoryState.Ready, SaveManagerBinaryMemoryState.Ready);
    }

    private SaveChunk ChunkOf(int id)
    {
        if (!idToChunk.TryGetValue(id, out var chunk))
            idToChunk.Add(id, chunk = new SaveChunk((SaveChunkId)id, SaveUpgrader.CURRENT_VERSION));
        return chunk;
    }

    private void ClearChunks()
    {
        idToChunk.Clear();
        idToBinaryChunk.Clear();
    }
}
