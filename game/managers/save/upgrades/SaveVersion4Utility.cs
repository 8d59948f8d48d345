using System;
using System.Collections.Generic;
using System.Linq;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>In save version 4, some achievements weren't counted. They are restored from the saved levels.</summary>
public static class SaveVersion4Utility
{
    private const int KnockFree = -1085427072, ActionRats = -215624064;
    private const int RatLayers = 2;

    private static readonly int[] Collectibles = [1093070976, -899843392, 183833600];

    /// <summary>Collectible pictures. The saved data of each starts with a flag that is true until the picture is taken.</summary>
    private static readonly (SceneIdentifier Level, short Id)[] Pictures =
    [
        (SceneIdentifier.W01_L01, 339), (SceneIdentifier.W02_L03, 1445), (SceneIdentifier.W02_L05, 495), (SceneIdentifier.W02_L05, 626),
        (SceneIdentifier.W00_L01, 75),
    ];

    private static readonly (SceneIdentifier Level, short Cycle, short Relay)[] Doors =
        [(SceneIdentifier.W01_L02, 585, 956), (SceneIdentifier.W01_L03, 511, 782)];

    private static readonly (short Rat, short Relay)[] Rats = [(238, 890), (241, 1087), (239, 990)];

    /// <summary>Animator parameters of the rats, which are stored after the animation layers.</summary>
    private static readonly SaveValueType[] RAT_PARAMETERS =
    [
        SaveValueType.Bool, SaveValueType.Bool, SaveValueType.Bool, SaveValueType.Float, SaveValueType.Bool, SaveValueType.Bool,
        SaveValueType.Bool,
        SaveValueType.Bool,
    ];

    /// <summary>
    /// Adds the missing progress of achievements for a level. Returns whether this has also upgraded the level's chunk, which is the case
    /// for only one level.
    /// </summary>
    public static bool SetAchievementsNotReceived(SaveChunk? chunk, Dictionary<int, SaveChunk>? chunks)
    {
        if (chunk is null || chunks is null || !chunks.TryGetValue((int)SaveChunkId.Global, out var global)) return false;
        var level = (SceneIdentifier)chunk.Id;
        foreach (var (_, id) in Pictures.Where(picture => picture.Level == level))
            if (SaveBlocks.GetReader(chunk, id) is { } reader && !reader.ReadBoolean()) Advance(global, 1, Collectibles);

        foreach (var (_, cycle, relay) in Doors.Where(door => door.Level == level))
        {
            if (SaveBlocks.GetReader(chunk, cycle) is not { } reader || reader.ReadByte() == 0) continue;
            Advance(global, 1, KnockFree);
            SetPingableRelayTransmit(chunk, relay, transmit: false);
        }

        if (level != SceneIdentifier.W01_L02) return false;
        var dead = Rats.Where(rat => IsRatDead(chunk, rat.Rat)).ToList();
        foreach (var (_, relay) in dead) SetPingableRelayTransmit(chunk, relay, transmit: false);
        if (dead.Count > 0) Advance(global, dead.Count, ActionRats);
        return true;
    }

    public static bool IsRatDead(SaveChunk chunk, short id)
    {
        if (SaveBlocks.GetReader(chunk, id) is not { } reader) return false;
        for (var layer = 0; layer < RatLayers; layer++)
        {
            reader.ReadSingle();
            SkipAnimationState(reader);
            if (!reader.ReadBoolean()) continue;
            reader.ReadSingle();
            SkipAnimationState(reader);
        }

        foreach (var parameter in RAT_PARAMETERS)
            if (parameter == SaveValueType.Float) reader.ReadSingle();
            else reader.ReadBoolean();

        // Skips the rat's current action and its start time.
        reader.ReadByte();
        reader.ReadSingle();
        return reader.ReadInt32() <= 0;
    }

    /// <summary>
    /// Sets whether a relay in the save sends signals. Repairs switch the relay off, because the next visit to the level would otherwise
    /// count the same achievement again.
    /// </summary>
    public static void SetPingableRelayTransmit(SaveChunk chunk, short id, bool transmit)
    {
        if (SaveBlocks.GetReader(chunk, id) is not { } reader) return;
        var (_, targetsActivated) = reader.ReadFlags();
        SaveBlocks.Write(chunk, id, writer => writer.WriteFlags(transmit, targetsActivated));
    }

    private static void SkipAnimationState(IReader reader)
    {
        reader.ReadInt32();
        reader.ReadSingle();
    }

    private static void Advance(SaveChunk global, int amount, params int[] achievements)
    {
        const short block = (short)Identifier.GlobalAchievements;
        if (SaveBlocks.GetReader(global, block) is not { } reader) return;
        var known = new List<(int Id, int Progress, int Steps)>();
        for (var count = reader.ReadInt32(); count > 0 && reader.HasMore(); count--)
            known.Add((reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32()));
        foreach (var id in achievements)
        {
            var at = known.FindIndex(achievement => achievement.Id == id);
            if (at < 0) Log.ErrorNoContext("Unable to set progress for achievment {0}", id);
            else known[at] = known[at] with { Progress = Math.Clamp(known[at].Progress + amount, 0, Math.Max(known[at].Steps, 0)) };
        }

        SaveBlocks.Write(global, block, writer =>
        {
            writer.Write(known.Count);
            foreach (var (id, progress, steps) in known)
            {
                writer.Write(id);
                writer.Write(progress);
                writer.Write(steps);
            }
        });
    }
}
