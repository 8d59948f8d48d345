using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Snapshots of the running game. A level is saved only while it counts: from its load until it is
/// left, set back or forgotten.</summary>
public sealed partial class SaveManager
{
    /// <summary>Real seconds that pass between two snapshots of a level, unless one is forced.</summary>
    private const double MINIMUM_SAVE_DELAY = 10.0;

    /// <summary>In these he doesn't stand on his own feet, and would fall if the game went on there.</summary>
    private const PlayerState Airborne = PlayerState.Jumping | PlayerState.Sliding | PlayerState.BezierWalking;

    private readonly ChunkDraft globalDraft = new();
    private readonly ChunkDraft levelDraft = new();
    private readonly ChunkDraft collectiblesDraft = new();

    private SaveRequest? saveRequest;
    private SaveRequest? answered;

    /// <summary>What the answer will be.</summary>
    private bool hasTaken;

    private SceneIdentifier latestSavedScene;
    private double latestMemorySaveTime;

    /// <summary>Where the kept beginning of a level was entered; nothing when none is kept.</summary>
    private SceneEntryPoint? beginning;

    /// <summary>Missing while the living level doesn't count.</summary>
    private Visit? visit;

    /// <summary>The next snapshot is the one to which a restart returns.</summary>
    public bool IsRestartCacheDirty { get; set; }

    /// <summary>The living level is what the player owns. When it no longer is, wishes that still wait are dropped.</summary>
    internal bool LevelCounts => visit is not null;

    /// <summary>Somebody waits for a snapshot, or for the answer to one.</summary>
    internal bool IsSaving => saveRequest is not null || answered is not null;

    /// <summary>There is nothing yet to which a death or a restart could lead back.</summary>
    internal bool NeedsSnapshot => LevelCounts && (IsFirstMissing || IsSaving);

    private bool IsFirstMissing => visit is not { HasTakenFirst: true }
        && (IsRestartCacheDirty || !HasLevelData || !KeepsBeginningOf(SceneManager.Scene));

    public bool MaySaveToMemory => IsMemoryReady && !PlayerManager.InState(PlayerState.Dying)
        && (Time.SinceStartPrecise > latestMemorySaveTime + MINIMUM_SAVE_DELAY || latestSavedScene != SceneManager.Scene);

    /// <summary>Saves with the hero where he stands.</summary>
    public void Save(bool force, Action? callback = null)
    {
        var request = MakeRequest(force, callback);
        RequestSave(request.playerPosition, request.playerRotation, force, callback);
    }

    /// <summary>Saves with the hero at the checkpoint.</summary>
    public void Save(CheckPoint checkpoint, bool force, Action? callback = null) =>
        RequestSave(checkpoint.SpawnPosition, checkpoint.SpawnRotation, force, callback);

    /// <summary>A wish joins one that waits already, and is forced if either is.</summary>
    public void RequestSave(Vector3 position, Quaternion rotation, bool force, Action? callback)
    {
        if (saveRequest is { } pending)
        {
            pending.force |= force;
            pending.AddCallback(callback);
            saveRequest = pending;
            return;
        }

        var request = new SaveRequest(position, rotation, force, callback);
        request.AddCallback(SaveComplete);
        saveRequest = request;
    }

    /// <summary>Something begins that ends in the dark. What it sets back is not to be saved from now on.</summary>
    internal void BeginWay(Way way)
    {
        DropReading();
        if (way is Way.Death or Way.LoadCheckpoint) Discount();
    }

    /// <summary>The level is as the memory knows it, and goes on.</summary>
    internal void CountLevel()
    {
        // What has opened in some other way than through the scene manager may bear another level's name.
        visit = PlayerManager.PlayerExists && SceneManager.Scene != default && SceneManager.IsLevelInGameWorld()
            && SceneManager.CurrentSceneMapping!.IsActive ? new Visit { Footing = PlayerManager.Position } : null;
    }

    /// <summary>Its objects go, and the next level's come.</summary>
    internal void LeaveLevel()
    {
        Discount();
        latecomers = new Latecomers();
        HasLoadedLevel = false;
    }

    /// <summary>From now on the living level is not what the player owns.</summary>
    internal void Discount()
    {
        visit = null;
        saveRequest = null;
    }

    private void UpdateMemoryWrite()
    {
        if (!IsMemoryReady || answered is not null || (LevelCounts && !IsGameInitializedAndRunning)) return;
        if (saveRequest is { } request)
        {
            saveRequest = null;
            answered = request;
            // Where nothing counts there is nothing to save, and nobody shall wait for it.
            hasTaken = LevelCounts && (request.force || MaySaveToMemory) && TakeSnapshot(request);
            if (!hasTaken) onMemoryWrite.Invoke(WriteState.WriteStopped);
        }
        else if (LevelCounts && IsFirstMissing)
        {
            Save(force: true);
        }
    }

    /// <summary>Whoever waits hears of it in the next frame, also when the snapshot was refused.</summary>
    private void AnswerRequest()
    {
        if (answered is not { } request) return;
        answered = null;
        request.InvokeCallback();
    }

    private void SaveComplete()
    {
        if (hasTaken) onMemoryWrite.Invoke(WriteState.WriteComplete);
    }

    private SaveRequest MakeRequest(bool force, Action? callback) =>
        new(IsStanding || visit is null ? PlayerManager.Position : visit.Footing, PlayerManager.Rotation, force, callback);

    private static bool IsStanding => (PlayerManager.State & Airborne) == 0;

    private void RememberFooting()
    {
        if (visit is not null && IsStanding) visit.Footing = PlayerManager.Position;
    }

    /// <summary>False when it doesn't fit into a save: then the last one stays.</summary>
    private bool TakeSnapshot(in SaveRequest request)
    {
        var isFirst = IsFirstMissing;
        visit!.HasTakenFirst = true;
        onMemoryWrite.Invoke(WriteState.IsWriting);
        var scene = (int)SceneManager.Scene;
        memoryState = SaveManagerMemoryState.Save;
        WriteGlobal(idToChunk.GetValueOrDefault((int)SaveChunkId.Global));
        WriteLevel(idToChunk.GetValueOrDefault(scene), request);
        WriteCollectibles(idToChunk.GetValueOrDefault((int)SaveChunkId.Collectibles));
        memoryState = SaveManagerMemoryState.Ready;

        latestSavedScene = SceneManager.Scene;
        latestMemorySaveTime = Time.SinceStartPrecise;
        // Half of it would double things, or lose them.
        if (!globalDraft.Fits || !levelDraft.Fits || !collectiblesDraft.Fits)
        {
            this.Error("{0} can't be saved: it has {1} bytes, and {2} is the most. The last snapshot stays.", SceneManager.Scene,
                levelDraft.Length, SaveChunk.MostBytes);
            return false;
        }

        globalDraft.CopyTo(ChunkOf((int)SaveChunkId.Global));
        levelDraft.CopyTo(ChunkOf(scene));
        collectiblesDraft.CopyTo(ChunkOf((int)SaveChunkId.Collectibles));
        if (isFirst) KeepBeginning();
        unwrittenSince ??= Time.SinceStartPrecise;
        // He has left: what happens here now is not his any more.
        if (SceneManager.CurrentWay == Way.MainMenu) Discount();
        return true;
    }

    private void KeepBeginning()
    {
        globalDraft.CopyTo(ChunkOf((int)SaveChunkId.RestartGlobal));
        levelDraft.CopyTo(ChunkOf((int)SaveChunkId.RestartScene));
        beginning = SceneManager.PlaceToContinue;
        IsRestartCacheDirty = false;
        willForceFlushToDisk = true;
    }

    private bool KeepsBeginningOf(SceneIdentifier scene) => beginning is { } entry && SceneManager.GetScene(entry) == scene;

    private void WriteGlobal(SaveChunk? previous)
    {
        globalDraft.Begin(previous);
        foreach (var part in SavedPart.Global) Write(globalDraft, part);
        foreach (var part in SavedPart.Hero) Write(globalDraft, part);
    }

    private static void Write(ChunkDraft draft, SavedPart part)
    {
        if (part.Owner is { } owner) draft.Write((short)part.Identifier, owner, part.Write);
    }

    private void WriteLevel(SaveChunk? previous, SaveRequest request)
    {
        levelDraft.Begin(previous);
        foreach (var thing in IdentifiableManager.StateBehaviours)
            if (IsSaved(thing)) levelDraft.Write(thing.Identifier, thing, static (thing, writer) => thing.GetState(writer));
        foreach (var (identifier, block) in latecomers.Asleep) levelDraft.Keep(identifier, block);
        levelDraft.Write((short)Identifier.SceneTriggerManager, TriggerManager.Instance,
            static (manager, writer) => manager.GetState(writer));
        levelDraft.Write((short)Identifier.ScenePlayerPosition, this, (_, writer) =>
        {
            writer.Write(request.playerPosition);
            writer.Write(request.playerRotation);
        });
        levelDraft.Write((short)Identifier.ScenePlayerManager, PlayerManager.Instance,
            static (_, writer) => PlayerManager.GetState(writer));
        if (DeprecatedAudioManager.Instance is { } sound)
            levelDraft.Write((short)Identifier.SceneAudioManager, sound, static (sound, writer) => sound.GetState(writer));
        levelDraft.Write((short)Identifier.SceneDialogueManager, DialogueManager.Instance,
            static (manager, writer) => manager.GetState(writer));
    }

    private void WriteCollectibles(SaveChunk? previous)
    {
        collectiblesDraft.Begin(previous);
        Write(collectiblesDraft, SavedPart.Collectibles);
    }

    private static bool IsSaved(StateBehaviour thing) =>
        thing.Exists() && thing.StateBehaviourType == IIdentifiableStateType.Normal && thing.Identifier != (short)Identifier.Ignore;

    /// <summary>What is known of a level from the moment in which it counts until it no longer does.</summary>
    private sealed class Visit
    {
        /// <summary>A level that can't be saved isn't tried in every frame.</summary>
        public bool HasTakenFirst { get; set; }

        /// <summary>Where the hero last stood on his own feet.</summary>
        public Vector3 Footing { get; set; }
    }
}
