using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>
/// Takes snapshots of the running game. A level can be saved only after it has been loaded, and until it is left, reset or discarded.
/// </summary>
public sealed partial class SaveManager
{
    /// <summary>Minimum time in real seconds between two snapshots of a level, unless one is forced.</summary>
    private const double MINIMUM_SAVE_DELAY = 10.0;

    /// <summary>Player states in which the hero is off the ground. A save made in one of them would drop him.</summary>
    private const PlayerState Airborne = PlayerState.Jumping | PlayerState.Sliding | PlayerState.BezierWalking;

    private readonly ChunkDraft globalDraft = new();
    private readonly ChunkDraft levelDraft = new();
    private readonly ChunkDraft collectiblesDraft = new();

    private SaveRequest? saveRequest;
    private SaveRequest? answered;

    /// <summary>Whether the latest save request has produced a snapshot.</summary>
    private bool hasTaken;

    private SceneIdentifier latestSavedScene;
    private double latestMemorySaveTime;

    /// <summary>The entry point of the level whose beginning is stored for a restart, or null.</summary>
    private SceneEntryPoint? beginning;

    /// <summary>Data about the current level, or null while the level can't be saved.</summary>
    private Visit? visit;

    /// <summary>Whether the next snapshot must also be stored as the state to which a restart of the level returns.</summary>
    public bool IsRestartCacheDirty { get; set; }

    /// <summary>Whether the current level can be saved. Pending save requests are dropped when this becomes false.</summary>
    internal bool CanSaveLevel => visit is not null;

    /// <summary>Whether a save request or its callback is pending.</summary>
    internal bool IsSaving => saveRequest is not null || answered is not null;

    /// <summary>Whether a snapshot must still be taken to which the level can return after the hero's death or a restart.</summary>
    internal bool NeedsSnapshot => CanSaveLevel && (IsFirstMissing || IsSaving);

    private bool IsFirstMissing => visit is not { HasTakenFirst: true }
        && (IsRestartCacheDirty || !HasLevelData || !KeepsBeginningOf(SceneManager.Scene));

    public bool MaySaveToMemory => IsMemoryReady && !PlayerManager.InState(PlayerState.Dying)
        && (Time.SinceStartPrecise > latestMemorySaveTime + MINIMUM_SAVE_DELAY || latestSavedScene != SceneManager.Scene);

    /// <summary>Requests a snapshot with the hero at his current position.</summary>
    public void Save(bool force, Action? callback = null)
    {
        var request = MakeRequest(force, callback);
        RequestSave(request.playerPosition, request.playerRotation, force, callback);
    }

    /// <summary>Requests a snapshot with the hero at the checkpoint.</summary>
    public void Save(CheckPoint checkpoint, bool force, Action? callback = null) =>
        RequestSave(checkpoint.SpawnPosition, checkpoint.SpawnRotation, force, callback);

    /// <summary>
    /// Requests a snapshot. If another request is still pending, both are combined into one, which is forced if either of them is.
    /// </summary>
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

    /// <summary>
    /// Called when a screen transition starts. If the transition resets the level, the level's current state must no longer be saved.
    /// </summary>
    internal void BeginWay(Way way)
    {
        DropReading();
        if (way is Way.Death or Way.LoadCheckpoint) ForbidSaving();
    }

    /// <summary>
    /// Called when the level has been restored to its saved state and the game continues. From this moment on, the level can be saved
    /// again.
    /// </summary>
    internal void AllowSaving()
    {
        // A level that wasn't opened by the scene manager can't be saved, because the scene manager's current identifier may still belong
        // to another level.
        visit = PlayerManager.PlayerExists && SceneManager.Scene != default && SceneManager.IsLevelInGameWorld()
            && SceneManager.CurrentSceneMapping!.IsActive ? new Visit { Footing = PlayerManager.Position } : null;
    }

    /// <summary>Called before the level's objects are replaced by those of the next level.</summary>
    internal void LeaveLevel()
    {
        ForbidSaving();
        latecomers = new Latecomers();
        HasLoadedLevel = false;
    }

    /// <summary>Prevents further snapshots of the current level and drops pending requests.</summary>
    internal void ForbidSaving()
    {
        visit = null;
        saveRequest = null;
    }

    private void UpdateMemoryWrite()
    {
        if (!IsMemoryReady || answered is not null || (CanSaveLevel && !IsGameInitializedAndRunning)) return;
        if (saveRequest is { } request)
        {
            saveRequest = null;
            answered = request;
            // If the level can't be saved, no snapshot is taken, but the request still counts as answered, so that its callback isn't
            // delayed.
            hasTaken = CanSaveLevel && (request.force || MaySaveToMemory) && TakeSnapshot(request);
            if (!hasTaken) onMemoryWrite.Invoke(WriteState.WriteStopped);
        }
        else if (CanSaveLevel && IsFirstMissing)
        {
            Save(force: true);
        }
    }

    /// <summary>Calls the callback of a save request one frame after it was processed, even without a snapshot.</summary>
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

    /// <summary>Takes a snapshot. Returns false and keeps the previous one if the data is too large for a save.</summary>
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
        // If one part is too large, none is replaced. Otherwise items could be duplicated or lost.
        if (!globalDraft.Fits || !levelDraft.Fits || !collectiblesDraft.Fits)
        {
            this.Error(
                "The game can't be saved, because a part of the save exceeds {0} bytes. The last snapshot is kept. "
                + "Sizes: global data {1} bytes, level {2} {3} bytes, collectibles {4} bytes.",
                SaveChunk.MostBytes, globalDraft.Length, SceneManager.Scene, levelDraft.Length, collectiblesDraft.Length);
            return false;
        }

        globalDraft.CopyTo(ChunkOf((int)SaveChunkId.Global));
        levelDraft.CopyTo(ChunkOf(scene));
        collectiblesDraft.CopyTo(ChunkOf((int)SaveChunkId.Collectibles));
        if (isFirst) KeepBeginning();
        unwrittenSince ??= Time.SinceStartPrecise;
        // The player is leaving for the main menu, so later changes must not be saved.
        if (SceneManager.CurrentWay == Way.MainMenu) ForbidSaving();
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

    /// <summary>Data about the current level. Exists only while the level can be saved.</summary>
    private sealed class Visit
    {
        /// <summary>Whether the first snapshot was attempted. Prevents a new attempt in every frame if the level can't be saved.</summary>
        public bool HasTakenFirst { get; set; }

        /// <summary>The hero's last position on the ground.</summary>
        public Vector3 Footing { get; set; }
    }
}
