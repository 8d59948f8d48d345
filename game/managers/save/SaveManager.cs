using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// Keeps the game's state in memory, in chunks: one for all that the hero has, one for each level that he has visited. The disk
/// follows the memory, and is read only into an empty one. All of it belongs to the main thread; the store alone works beside it.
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

    /// <summary>Things have been told how they were saved: all of a level, or those that have woken since.</summary>
    public static event Action OnTold
    {
        add => Instance.onTold.Subscribe(value);
        remove => Single.Current?.onTold.Unsubscribe(value);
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
    public static bool CanRestart => Instance.KeepsBeginningOf(SceneManager.Scene);

    public static SaveManagerMemoryState MemoryState => Instance.memoryState;
    public static SaveManagerBinaryMemoryState BinaryMemoryState => Instance.binaryMemoryState;
    public static SaveManagerDiskState DiskState => Instance.diskState;
    public static bool IsMemoryReady => MemoryState == SaveManagerMemoryState.Ready;
    public static bool IsBinaryMemoryReady => BinaryMemoryState == SaveManagerBinaryMemoryState.Ready;
    public static bool IsDiskReady => DiskState == SaveManagerDiskState.Ready;
    public static bool IsReady => IsMemoryReady && IsBinaryMemoryReady && IsDiskReady;

    /// <summary>There is a hero who is alive, in a level that has been loaded.</summary>
    public static bool IsGameInitializedAndRunning =>
        PlayerManager.PlayerManagerAndPlayerExists && !PlayerManager.InState(PlayerState.Dying)
        && ActivatableManager.IsManagerLoaded && ActivatableManager.HasPropagated && TimeManager.IsManagerLoaded && !SceneManager.IsMenu;

    /// <summary>There is a game to go on with, whatever the disk holds.</summary>
    public bool HasMemory => idToChunk.Count > 0;

    public bool HasLevelData => idToChunk.ContainsKey((int)SceneManager.Scene);

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Forgets the saved game, and makes everybody forget what they know of it: a new one begins.</summary>
    public void ClearMemory()
    {
        Discount();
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

    /// <summary>The bytes that the last snapshot of the current level took.</summary>
    internal long LevelSize => levelDraft.Length;

    /// <summary>In bytes.</summary>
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

    /// <summary>Who closes the window finds everything as he left it.</summary>
    protected override void OnQuit()
    {
        if (!ReferenceEquals(Single.Current, this)) return;
        if (LevelCounts && IsGameInitializedAndRunning) TakeSnapshot(MakeRequest(force: true, callback: null));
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
