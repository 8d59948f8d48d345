/*
 * Brings an older save to CURRENT_VERSION with two tables of steps, in which the index is the
 * version that a step starts from. The overload of Upgrade for streams has to come first, since
 * SaveStream.Read can only parse chunks in the current layout. The overload for chunks then goes
 * by the version in each chunk, not by the header's. Both return the highest result of their
 * steps.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Persistence;

/// <summary>Upgrades older saves version by version: first the format of the whole stream, then the content of each chunk.</summary>
public static partial class SaveUpgrader
{
    /// <summary>
    /// A save of version 1 is widened, then discarded by step 2; one of version 3 passes four steps
    /// unchanged.
    /// </summary>
    private static readonly StreamStep[] STREAM_UPGRADE_HANDLERS =
        [KeepStream, WidenLimits, DiscardStream, KeepStream, KeepStream, KeepStream, KeepStream];
    private static readonly ChunkStep[] CHUNK_UPGRADE_HANDLERS =
    [
        DiscardChunk, KeepChunk, DiscardChunk,
        SaveVersion3Utility.Upgrade,
        static (chunk, chunks) => Repaired(SaveVersion4Utility.SetAchievementsNotReceived(chunk, chunks)),
        static (chunk, _) => Repaired(SaveVersion5Utility.FixFallingAcidState(chunk)),
        static (chunk, _) => Repaired(SaveVersion6Utility.FixW03_L01Relays(chunk) || SaveVersion6Utility.FixW03_L02Relays(chunk)),
    ];

    /// <summary>
    /// Must stay below both tables, because static fields are initialized in textual order. With
    /// seven steps in each, the value is 7.
    /// </summary>
    public static readonly int CURRENT_VERSION = Math.Max(STREAM_UPGRADE_HANDLERS.Length, CHUNK_UPGRADE_HANDLERS.Length);

    static SaveUpgrader() => CleanStart.Register(static () => SaveWasOutOfDate = false);

    private delegate SaveUpgradeResult StreamStep(SaveDataHeader header, ref Stream stream);

    private delegate SaveUpgradeResult ChunkStep(SaveChunk chunk, Dictionary<int, SaveChunk> chunks);

    /// <summary>Whether an older save was read since the program started. Its objects' data may still have an older format.</summary>
    public static bool SaveWasOutOfDate { get; private set; }

    /// <summary>Upgrades the format of a save. May replace the stream.</summary>
    public static SaveUpgradeResult Upgrade(SaveDataHeader header, ref Stream stream)
    {
        var combined = SaveUpgradeResult.None;
        // A negative version starts at step 0, and a version of 7 or more runs no step.
        for (var version = Math.Max(header.Version, 0); version < STREAM_UPGRADE_HANDLERS.Length; version++)
        {
            SaveWasOutOfDate = true;
            Log.DebugNoContext("Stream upgrading from {0} to {1}..", version, version + 1);
            combined = Max(combined, STREAM_UPGRADE_HANDLERS[version](header, ref stream));
            if (combined == SaveUpgradeResult.Failed) return combined;
            if (combined != SaveUpgradeResult.Discarded) continue;
            // The caller must not use the stream after this result.
            stream.Dispose();
            return combined;
        }

        return combined;
    }

    /// <summary>Upgrades the content of all chunks. Chunks may be changed, removed or replaced.</summary>
    public static SaveUpgradeResult Upgrade(Dictionary<int, SaveChunk> chunks)
    {
        var combined = SaveUpgradeResult.None;
        // A copy, because steps and the removal below change the dictionary during the loop.
        var snapshot = chunks.ToArray();
        for (var version = 0; version < CHUNK_UPGRADE_HANDLERS.Length; version++)
        {
            foreach (var (id, chunk) in snapshot)
            {
                if (chunk.Version != version) continue;
                var result = Run(chunk, chunks, version);
                combined = Max(combined, result);
                if (result == SaveUpgradeResult.Failed) return combined;
                if (result == SaveUpgradeResult.Discarded)
                {
                    chunks.Remove(id);
                    // The snapshot still contains the chunk, but -1 matches no step, so later
                    // versions skip it.
                    chunk.Version = -1;
                    continue;
                }

                // Raised even if the step changed nothing, otherwise the next step wouldn't match
                // the chunk.
                chunk.Version = version + 1;
                if (result != SaveUpgradeResult.UpgradedAll) continue;
                // The collectibles chunk can be carried over into the replacement, so it needs the
                // new version too; if it stayed at 3, steps 4 to 6 would skip it.
                foreach (var (_, replaced) in snapshot)
                    if (replaced.Version != -1) replaced.Version = version + 1;
                snapshot = chunks.ToArray();
                break;
            }
        }

        return combined;
    }

    /// <summary>
    /// An exception becomes Failed, which ends the upgrade at once; changes made by then remain in
    /// the chunks.
    /// </summary>
    private static SaveUpgradeResult Run(SaveChunk chunk, Dictionary<int, SaveChunk> chunks, int version)
    {
        Log.DebugNoContext("Chunk upgrading from {0} to {1}..", version, version + 1);
        try
        {
            return CHUNK_UPGRADE_HANDLERS[version](chunk, chunks);
        }
        catch (Exception error)
        {
            Log.ErrorNoContext("Failed upgrading {0} from {1} to {2}: {3}", chunk.Id, version, version + 1, error);
            return SaveUpgradeResult.Failed;
        }
    }

    private static SaveUpgradeResult KeepStream(SaveDataHeader header, ref Stream stream) => SaveUpgradeResult.None;
    private static SaveUpgradeResult DiscardStream(SaveDataHeader header, ref Stream stream) => SaveUpgradeResult.Discarded;
    private static SaveUpgradeResult KeepChunk(SaveChunk chunk, Dictionary<int, SaveChunk> chunks) => SaveUpgradeResult.None;
    private static SaveUpgradeResult Repaired(bool isRepaired) => isRepaired ? SaveUpgradeResult.Upgraded : SaveUpgradeResult.None;
    private static SaveUpgradeResult DiscardChunk(SaveChunk chunk, Dictionary<int, SaveChunk> chunks) => SaveUpgradeResult.Discarded;

    /// <summary>
    /// Relies on the numeric order of the enum: Upgraded (1) and Discarded (2) give Discarded.
    /// </summary>
    private static SaveUpgradeResult Max(SaveUpgradeResult a, SaveUpgradeResult b) => a > b ? a : b;
}
