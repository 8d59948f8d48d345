using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Persistence;
using QuenbyCore.State;

/// <summary>
/// In save version 3, restarting a level could delete the whole inventory. Such a save is replaced by a prepared one for the furthest level
/// reached, but keeps its collectibles.
/// </summary>
public static class SaveVersion3Utility
{
    /// <summary>The prepared saves that replace damaged ones, with their levels. The furthest level comes first.</summary>
    private static readonly (SceneIdentifier Scene, string SaveGame)[] PRIORITIZED_SCENE_TO_SAVE_GAME =
    [
        (SceneIdentifier.W03_L03, "SaveGames/Version3/15_W03_L03"),
        (SceneIdentifier.W03_L02, "SaveGames/Version3/14_W03_L02"),
        (SceneIdentifier.W03_L01, "SaveGames/Version3/13_W03_L01"),
        (SceneIdentifier.W02_L06, "SaveGames/Version3/12_W02_L06"),
        (SceneIdentifier.W02_L05, "SaveGames/Version3/11_W02_L05"),
        (SceneIdentifier.W02_L04, "SaveGames/Version3/10_W02_L04"),
        (SceneIdentifier.W02_L03, "SaveGames/Version3/09_W02_L03"),
        (SceneIdentifier.W02_L02, "SaveGames/Version3/08_W02_L02"),
        (SceneIdentifier.W02_L01, "SaveGames/Version3/07_W02_L01"),
        (SceneIdentifier.W01_L06, "SaveGames/Version3/06_W01_L06"),
        (SceneIdentifier.W01_L05, "SaveGames/Version3/05_W01_L05"),
        (SceneIdentifier.W01_L02, "SaveGames/Version3/04_W01_L02"),
        (SceneIdentifier.W01_L01, "SaveGames/Version3/03_W01_L01"),
        (SceneIdentifier.W00_L00, "SaveGames/Version3/02_W00_L00"),
        (SceneIdentifier.W00_L01, "SaveGames/Version3/01_W00_L01"),
    ];

    /// <summary>Identifiers of the three receivers in one level that accept the same item.</summary>
    private static readonly short[] TrumpetReceivers = [607, 608, 611];

    /// <summary>Returns the path of the prepared save for a level, or null if there is none.</summary>
    internal static string? NameOf(SceneIdentifier level) =>
        Array.Find(PRIORITIZED_SCENE_TO_SAVE_GAME, known => known.Scene == level).SaveGame;

    internal static SaveUpgradeResult Upgrade(SaveChunk chunk, Dictionary<int, SaveChunk> chunks)
    {
        switch (chunk.Id)
        {
            case SaveChunkId.RestartGlobal or SaveChunkId.RestartScene:
                chunks.TryGetValue((int)SaveChunkId.RestartGlobal, out var restart);
                return restart is null || SceneManager.GetScene(GetCurrentLevel(restart)) == SceneIdentifier.W00_L01
                    ? SaveUpgradeResult.Discarded
                    : SaveUpgradeResult.None;
            case SaveChunkId.Global:
                return IsLevelRestartCorrupted(chunks) && Replace(chunks) ? SaveUpgradeResult.UpgradedAll : SaveUpgradeResult.None;
            case (SaveChunkId)SceneIdentifier.W01_L05:
                FixTrumpetState(chunk);
                return SaveUpgradeResult.Upgraded;
            default:
                return SaveUpgradeResult.None;
        }
    }

    public static SceneEntryPoint GetCurrentLevel(SaveChunk globalChunk) =>
        (SceneEntryPoint)(SaveBlocks.GetReader(globalChunk, (short)QuenbyCore.Identifiable.Identifier.GlobalSceneManager)?.ReadInt32()
            ?? 0);

    public static List<(InventoryItemType Type, World OriginWorld)> GetInventoryItems(SaveChunk globalChunk)
    {
        var items = new List<(InventoryItemType, World)>();
        if (SaveBlocks.GetReader(globalChunk, (short)QuenbyCore.Identifiable.Identifier.GlobalInventory) is not { } reader) return items;
        for (var count = reader.ReadInt32(); count > 0 && reader.HasMore(); count--)
            items.Add(((InventoryItemType)reader.ReadInt32(), (World)reader.ReadInt32()));
        return items;
    }

    /// <summary>
    /// Returns whether the inventory contains a picture that the hero carries from the first level on. Otherwise the inventory was lost.
    /// </summary>
    public static bool HasScrapBookPicture(SaveChunk globalChunk) =>
        GetInventoryItems(globalChunk).Exists(static item => item.Type == InventoryItemType.HEROSPICTURE);

    public static bool ContainsLevelData(Dictionary<int, SaveChunk> chunks) => chunks.Keys.Any(static id => id > 0);

    public static bool IsLevelRestartCorrupted(Dictionary<int, SaveChunk> chunks) =>
        chunks.TryGetValue((int)SaveChunkId.Global, out var global) && ContainsLevelData(chunks) && !HasScrapBookPicture(global);

    /// <summary>Returns the prepared save for the furthest level reached, or null if it is missing.</summary>
    public static Stream? GetMatchingSaveGame(Dictionary<int, SaveChunk> chunks)
    {
        var path = PRIORITIZED_SCENE_TO_SAVE_GAME.FirstOrDefault(known => chunks.ContainsKey((int)known.Scene),
            PRIORITIZED_SCENE_TO_SAVE_GAME[^1]).SaveGame;
        if (Resources.Get<TextAsset>(path) is { } save) return new MemoryStream(save.Bytes);
        Log.WarningNoContext("The built-in save {0} is missing, so the damaged save isn't replaced.", path);
        return null;
    }

    /// <summary>
    /// Corrects the saved state of three receivers that accept the same item. If several of them are still waiting for this item, only the
    /// last one continues to wait.
    /// </summary>
    public static void FixTrumpetState(SaveChunk w01_l05)
    {
        var waiting = new List<(short Id, byte? Item)>();
        foreach (var id in TrumpetReceivers)
        {
            if (SaveBlocks.GetReader(w01_l05, id) is not { } reader) continue;
            var (holdsItem, canReceive) = reader.ReadFlags();
            if (canReceive) waiting.Add((id, holdsItem ? reader.ReadByte() : null));
        }

        foreach (var (id, item) in waiting.SkipLast(1))
            SaveBlocks.Write(w01_l05, id, writer =>
            {
                writer.WriteFlags(item is not null, false);
                if (item is { } held) writer.Write(held);
            });
    }

    private static bool Replace(Dictionary<int, SaveChunk> chunks)
    {
        if (GetMatchingSaveGame(chunks) is not { } container || NamedStreamSaveData.Load(container) is not { } stream) return false;
        var replaced = new Dictionary<int, SaveChunk>();
        SaveStream.Read(stream, replaced, []);
        if (chunks.Remove((int)SaveChunkId.Collectibles, out var collected))
        {
            if (replaced.Remove((int)SaveChunkId.Collectibles, out var others)) others.Dispose();
            replaced.Add((int)SaveChunkId.Collectibles, collected);
        }

        foreach (var old in chunks.Values) old.Dispose();
        chunks.Clear();
        foreach (var (id, chunk) in replaced)
        {
            chunks.Add(id, chunk);
            // The prepared save can contain chunks of version 3, which are upgraded to version 4 here. Later upgrade steps follow as usual.
            if (chunk.Version != 3) continue;
            if ((SceneIdentifier)id == SceneIdentifier.W01_L05) FixTrumpetState(chunk);
            chunk.Version = 4;
        }

        return true;
    }
}
