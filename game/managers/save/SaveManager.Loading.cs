using System;
using Engine;
using QuenbyCore.Async;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Applies the state in memory to the running game when a level has opened or is reset.</summary>
public sealed partial class SaveManager
{
    private readonly ReferenceStateLimit limit = new();

    public bool HasLoadedGlobal { get; private set; }

    /// <summary>Whether the state of the current level has been loaded.</summary>
    internal bool HasLoadedLevel { get; private set; }

    public AsyncResult<bool> LoadAsync()
    {
        Load(preload: false);
        return new InstantAsyncResult<bool>(true);
    }

    /// <summary>
    /// Loads the game's state from memory. With <paramref name="preload"/>, signals aren't sent again and <see cref="OnPostLoad"/> isn't
    /// raised.
    /// </summary>
    public void Load(bool preload)
    {
        memoryState = SaveManagerMemoryState.Load;
        // Earlier save requests are obsolete when a saved state is loaded.
        saveRequest = null;
        LoadGlobal();
        LoadPlayerGlobal();
        LoadScene(preload);
        LoadCollectibles();
        latestMemorySaveTime = Time.SinceStartPrecise;
        memoryState = SaveManagerMemoryState.Ready;
        HasLoadedLevel = true;
        // After the hero's death or a return to a checkpoint, the level can't be saved until the screen fades in.
        if (SceneManager.CurrentWay is not (Way.Death or Way.LoadCheckpoint)) AllowSaving();
    }

    public void LoadGlobal()
    {
        if (idToChunk.TryGetValue((int)SaveChunkId.Global, out var chunk))
            foreach (var part in SavedPart.Global) Apply(chunk, part);
        HasLoadedGlobal = true;
        onGlobalLoad.Invoke();
    }

    public void LoadPlayerGlobal()
    {
        if (!PlayerManager.PlayerExists || !idToChunk.TryGetValue((int)SaveChunkId.Global, out var chunk)) return;
        foreach (var part in SavedPart.Hero) Apply(chunk, part);
    }

    /// <summary>
    /// Loads the state of the current level. Scenes without a hero aren't levels. A level without saved data keeps its initial state.
    /// </summary>
    public void LoadScene(bool preload)
    {
        if (!PlayerManager.PlayerExists) return;
        NotePlaced();
        if (idToChunk.TryGetValue((int)SceneManager.Scene, out var chunk) && SceneManager.Scene != default) ApplyLevel(chunk);
        NoteSleepers(chunk);
        Warmer.WarmScene();
        if (preload) return;
        ActivatableManager.Instance.Propagate();
        onPostLoad.Invoke();
        onTold.Invoke();
    }

    public void LoadCollectibles()
    {
        if (idToChunk.TryGetValue((int)SaveChunkId.Collectibles, out var chunk)) Apply(chunk, SavedPart.Collectibles);
    }

    /// <summary>
    /// Replaces the level's data in memory by its data from the beginning of the level. The level must then be loaded again.
    /// </summary>
    public AsyncResult<bool> LoadRestartDataAsync()
    {
        ForbidSaving();
        if (CanRestart)
        {
            ChunkOf((int)SaveChunkId.Global).SetChunkData(idToChunk[(int)SaveChunkId.RestartGlobal]);
            ChunkOf((int)SceneManager.Scene).SetChunkData(idToChunk[(int)SaveChunkId.RestartScene]);
            unwrittenSince ??= Time.SinceStartPrecise;
            willForceFlushToDisk = true;
        }

        return new InstantAsyncResult<bool>(true);
    }

    private void ApplyLevel(SaveChunk chunk)
    {
        onPreLoad.Invoke();
        PlayerManager.RemoveAllStates();
        TriggerManager.EnsureExistence();
        Apply(chunk, Identifier.ScenePlayerPosition, "Player Position", this,
            static (_, reader) => PlaceHero(reader.ReadVector3(), reader.ReadQuaternion()));
        Apply(chunk, Identifier.ScenePlayerManager, nameof(PlayerManager), PlayerManager.Instance,
            static (_, reader) => PlayerManager.SetState(reader));

        // A loop by index, because components can create and register others while they are loaded.
        var things = IdentifiableManager.StateBehaviours;
        for (var i = 0; i < things.Count; i++)
        {
            var thing = things[i];
            if (!IsSaved(thing)) continue;
            var isKnown = chunk.TryGetValue(thing.Identifier, out var saved) && saved.count > 0;
            if (!isKnown && latecomers.FirstBlocks.TryGetValue(thing.Identifier, out var first))
            {
                Tell(thing, first);
                continue;
            }

            if (chunk.HasId(thing.Identifier))
            {
                Apply(chunk, thing.Identifier, thing, thing, static (thing, reader) => thing.SetState(reader));
                continue;
            }

            thing.Warning("Id {0} ({1}) was not present in savechunk.", thing.Identifier, thing.Name);
            // Adds an empty data block for the object, so that its missing data is reported only once.
            chunk.SetLimit(thing.Identifier, 0, 0);
        }

        if (chunk.HasId((short)Identifier.SceneTriggerManager))
            Apply(chunk, (short)Identifier.SceneTriggerManager, nameof(TriggerManager), TriggerManager.Instance,
                static (manager, reader) => manager.SetState(reader));
        if (DeprecatedAudioManager.Instance is { } sound)
            Apply(chunk, Identifier.SceneAudioManager, nameof(DeprecatedAudioManager), sound,
                static (sound, reader) => sound.SetState(reader));
        Apply(chunk, Identifier.SceneDialogueManager, nameof(DialogueManager), DialogueManager.Instance,
            static (manager, reader) => manager.SetState(reader));
    }

    private static void PlaceHero(Vector3 position, Quaternion rotation)
    {
        // The collider is disabled so that the hero doesn't trigger zones and gates on the way to his position.
        var body = PlayerManager.Collider;
        var wasEnabled = body?.Enabled == true;
        if (body is not null) body.Enabled = false;
        PlayerManager.Position = position;
        PlayerManager.Rotation = rotation;
        if (SceneObjectUtility.FindWithTagInCurrentScene(CompanionManager.COMPANION_TAG) is not null) CompanionManager.Warp();
        if (body is not null) body.Enabled = wasEnabled;
        CameraManager.CameraController?.Warp();
    }

    private void Apply(SaveChunk chunk, SavedPart part)
    {
        if (part.Owner is IState or VariableManager) Apply(chunk, part.Identifier, part.Name, part.Owner, part.Read);
    }

    private void Apply<T>(SaveChunk chunk, Identifier identifier, string name, T owner, Action<T, IReader> read) where T : class
    {
        if (chunk.HasId((short)identifier)) Apply(chunk, (short)identifier, name, owner, read);
        else Log.Error(owner as EngineObject ?? this, "Id {0} ({1}) was not present in savechunk.", identifier, name);
    }

    /// <summary>
    /// Lets an object read its saved data. Does nothing if the data block is empty, because empty blocks only fill gaps between
    /// identifiers.
    /// </summary>
    private void Apply<T>(SaveChunk chunk, short identifier, object name, T owner, Action<T, IReader> read) where T : class
    {
        var block = chunk[identifier];
        if (block.count == 0) return;
        limit.Read(block);
        chunk.MemoryStream.Position = block.index;
        try
        {
            read(owner, new LimitedMemoryStreamReader(chunk.MemoryStream, limit) { Context = owner as EngineObject });
        }
        catch (Exception error)
        {
            Log.Error(owner as EngineObject ?? this, "Exception while loading {0}: {1}", name is StateBehaviour thing
                ? $"id {thing.Identifier}" : name, error);
        }

        if (!limit.IsAtStateEnd(chunk.MemoryStream.Position))
            Log.Error(owner as EngineObject ?? this, "{0} did not read the entire state.", name);
    }
}
