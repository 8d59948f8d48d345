/*
 * Builds small saves in memory, passes them through the upgrade code and checks which blocks were
 * changed, added or left alone. Most tests describe chunks as pairs of id and bytes, and the Read
 * helper takes them through both upgrade stages, first on the stream and then on the parsed
 * chunks. The helpers at the end encode single blocks and read them back, so a test compares plain
 * bytes. The last test instead plays a real session, relabels the stored save as an older version
 * and lets the game load it.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Persistence;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

/// <summary>Tests saves of earlier versions, written in the old formats.</summary>
public sealed class OldSavesTests
{
    /// <summary>
    /// These ids key the achievement records that Global writes, and the same ids look up the
    /// progress after the upgrade.
    /// </summary>
    private const int KnockFree = -1085427072, ActionRats = -215624064, Album = 183833600;

    [Fact]
    public void Changing_one_object_in_a_save_does_not_damage_the_others()
    {
        using var game = new SteppedGame();
        var chunk = Chunk(SceneIdentifier.W01_L01, 7, (3, Bytes(1)), (4, Bytes(2)), (5, Bytes(3)));
        // Block 4 held one byte and now gets two, so block 5 behind it must still read as 3
        // afterwards.
        using (var writer = new SingleWriteMemoryStreamWriter(chunk, 4, forceLimit: false))
        {
            writer.Write((byte)20);
            writer.Write((byte)21);
        }

        // Id 9 isn't in the chunk yet. With forceLimit the writer adds it, whereas the same call
        // without forceLimit throws for id 8 below.
        using (var writer = new SingleWriteMemoryStreamWriter(chunk, 9, forceLimit: true)) writer.Write((byte)9);
        Assert.Equal("3: 1, 4: 20 21, 5: 3, 9: 9",
            string.Join(", ", chunk.IdToLimit.Select(entry => $"{entry.Key}: {string.Join(' ', ReadBytes(chunk, entry.Key))}")));
        // The exception must come from the constructor, because nothing is written here.
        var error = Assert.Throws<SingleWriteMemoryStreamWriter.UnknownIdException>(() =>
            new SingleWriteMemoryStreamWriter(chunk, 8, forceLimit: false));
        Assert.Equal("The id '8' is not present in the savechunk", error.Message);
    }

    [Fact]
    public void Only_the_last_trumpet_socket_of_an_old_save_stays_usable()
    {
        using var game = new SteppedGame();
        // Sockets 607 and 611 start with identical flags, so only the repair can make them differ.
        // The 7 behind the flags of 608 is a marker.
        var chunks = Read(3, Global(item: InventoryItemType.HEROSPICTURE),
            Chunk(SceneIdentifier.W01_L05, 3, (607, Flags(false, true)), (608, Write(static writer =>
        {
            writer.WriteFlags(true, false);
            writer.Write((byte)7);
        })), (611, Flags(false, true))));
        var repaired = chunks[(int)SceneIdentifier.W01_L05];
        // 607 drops to 0 while 611 keeps its second flag, which reads as 2. Index 1 of block 608
        // is the byte after the flags, and its 7 shows that the repair didn't cut off or shift the
        // rest of the block.
        Assert.Equal((0, 2, 7), (ReadBytes(repaired, 607)[0], ReadBytes(repaired, 611)[0], ReadBytes(repaired, 608)[1]));
        Assert.All(chunks.Values, static chunk => Assert.Equal(7, chunk.Version));
    }

    [Fact]
    public void Old_save_with_a_lost_inventory_is_replaced_by_a_built_in_save()
    {
        using var content = new BuiltGame();
        var own = new MemoryStream();
        var replacement = new MemoryStream();
        // The values differ from those in the player's save on purpose: 33 against 1 in the level
        // and 1 against 9 in the collectibles. Each result therefore tells which save it came
        // from.
        Stored(replacement, Global(InventoryItemType.HEROSPICTURE), Chunk(SceneIdentifier.W02_L03, 4, (3, Bytes(33))),
            Chunk(SaveChunkId.Collectibles, 4, (-30, Bytes(1))));
        NamedStreamSaveData.Save(new SaveDataHeader("09", "", "Vimbrel", "", 4, ""), replacement, new Unclosed(own));
        // The prepared save has to be among the resources before the game is launched. Its path
        // contains both the version and the level that the first Read below uses.
        content.Builder.Resources.Add("SaveGames/Version3/09_W02_L03", new TextAsset(own.ToArray()));
        content.Launch();

        // The inventory holds only the nut, although the player has already reached a later level.
        // The upgrade must take this as a lost inventory.
        SaveChunk[] Lost(SceneIdentifier furthest) =>
            [Global(InventoryItemType.NUT), Chunk(furthest, 3, (3, Bytes(1))), Chunk(SaveChunkId.Collectibles, 3, (-30, Bytes(9)))];
        var replaced = Read(3, Lost(SceneIdentifier.W02_L03));
        // The level comes from the built-in save (33), but the collectibles remain the player's
        // own (9), so the replacement doesn't cover the whole save.
        Assert.Equal((33, 9), (ReadBytes(replaced[(int)SceneIdentifier.W02_L03], 3)[0],
            ReadBytes(replaced[(int)SaveChunkId.Collectibles], -30)[0]));

        // The game has no prepared save for this level that could replace the player's damaged one, so the player's save is kept.
        var kept = Read(3, Lost(SceneIdentifier.W02_L06));
        Assert.Equal(1, ReadBytes(kept[(int)SceneIdentifier.W02_L06], 3)[0]);
        Assert.All(replaced.Values.Concat(kept.Values), static chunk => Assert.Equal(7, chunk.Version));
    }

    [Fact]
    public void Missing_achievement_progress_in_an_old_save_is_restored()
    {
        using var game = new SteppedGame();
        // Two of the three rats have a health of zero or less (0 and -2), which gives the progress
        // of 2 expected for ActionRats below. The rat with health 3 must not count.
        var rats = Chunk(SceneIdentifier.W01_L02, 4, (238, Rat(0)), (239, Rat(-2)), (241, Rat(3)), (585, Cycle(1, true)),
            (890, Flags(true, true)),
            (956, Flags(true, false)), (990, Flags(true, false)), (1087, Flags(true, false)));
        var chunks = Read(4, Global(InventoryItemType.NUT, version: 4), rats,
            Chunk(SceneIdentifier.W02_L05, 4, (495, Flag(false)), (626, Flag(false))));
        var level = chunks[(int)SceneIdentifier.W01_L02];
        // Block 890 started with both flags and keeps only the second, so 3 becomes 2. Blocks 956
        // and 990 lose their first flag, while 1087 started with the same flags and keeps it.
        Assert.Equal((2, 0, 0, 1),
            (ReadBytes(level, 890)[0], ReadBytes(level, 956)[0], ReadBytes(level, 990)[0], ReadBytes(level, 1087)[0]));

        var reader = SaveBlocks.GetReader(chunks[(int)SaveChunkId.Global], (short)Identifier.GlobalAchievements)!;
        var progress = new Dictionary<int, int>();
        // The block is a count followed by records of three numbers: id, progress and one more.
        // The third isn't checked, but it must be read, or the next id would be taken from the
        // wrong place.
        for (var count = reader.ReadInt32(); count > 0; count--)
        {
            var id = reader.ReadInt32();
            progress.Add(id, reader.ReadInt32());
            reader.ReadInt32();
        }

        // Global stored 0, 0 and 15 for these three, so each value here was raised by the upgrade.
        Assert.Equal((1, 2, 16), (progress[KnockFree], progress[ActionRats], progress[Album]));
    }

    [Fact]
    public void Incorrect_acid_and_bridge_states_in_an_old_save_are_repaired()
    {
        using var game = new SteppedGame();
        // Only the index is wrong in this state. The repair has to set it from 2 to 0 and leave
        // the flag behind it true.
        var acid = Read(5, Chunk(SceneIdentifier.W02_L06, 5, (1690, Cycle(2, true))))[(int)SceneIdentifier.W02_L06];
        var cycle = SaveBlocks.GetReader(acid, 1690)!;
        Assert.Equal((0, true), (cycle.ReadByte(), cycle.ReadBoolean()));

        var stair = Read(6, Chunk(SceneIdentifier.W03_L01, 6, (2417, Cycle(1, true)), (2612, Cycle(0, true)), (5033, Flag(true)),
            (5035, Flag(true)), (5036, Flag(true))))[(int)SceneIdentifier.W03_L01];
        // The save had 5033, 5035 and 5036, all true. The upgrade keeps the first, clears the
        // other two and adds 5031, 5032 and 5034, of which only 5032 is true.
        Assert.Equal("5031 5032+ 5033+ 5034 5035 5036", Shown(stair, 5000));

        var bridges = Read(6, Chunk(SceneIdentifier.W03_L02, 6, (1455, Cycle(0, true)), (2199, Cycle(1, true)), (2063, Cycle(1, true)),
            (1998, Cycle(0, true))))[(int)SceneIdentifier.W03_L02];
        // All ids in the input are below 4000, so every block listed here was created by the
        // upgrade, with its state derived from the old ones.
        Assert.Equal("4380 4381 4382+ 4465 4466 4467+ 4468 4469 4470 4471+ 4472 4473+ 4474 4475 4476 4477 4478 4479 4480",
            Shown(bridges, 4000));
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    public void Old_save_is_converted_to_the_new_format(int version)
    {
        using var journey = new Journey();
        journey.BeginGame();
        Journey.Treasure!.Take();
        journey.Quit();
        var (header, data) = journey.Disk.Files[SaveData.AUTOSAVE_IDENTIFIER];
        var chunks = new Dictionary<int, SaveChunk>();
        SaveStream.Read(new MemoryStream(data), chunks, []);
        var old = new MemoryStream();
        // Adds data for the levels that the repairs of old saves change. The data doesn't contain the objects that the repairs look for.
        SceneIdentifier[] repaired = [SceneIdentifier.W01_L05, SceneIdentifier.W02_L06, SceneIdentifier.W03_L01, SceneIdentifier.W03_L02];
        // Only the version numbers of the played chunks are lowered; their blocks keep the current
        // contents. The conversion must therefore cope with data that needs no repair.
        Stored(old, [.. chunks.Values.Select(Age), .. repaired.Select(level => Chunk(level, version, (3, Bytes(1))))]);
        // The version is stored in the header as well as in each chunk, so both must be lowered
        // for the save to count as old.
        header.Version = version;
        journey.Disk.Files[SaveData.AUTOSAVE_IDENTIFIER] = (header, old.ToArray());

        // The game is restarted after the file was exchanged, so that Continue has to load the
        // altered save.
        journey.Kill();
        Journey.Use("Continue");
        journey.StepUntil(static () => Scenes.Active.Name == "W01_L01" && Journey.IsAtRest);
        Assert.True(Journey.Treasure!.IsTaken);
        journey.Quit();
        // The dictionary is reused, so chunks from the first reading must go before the file is
        // read again. Reading it from the disk shows that the new version was really stored and
        // not only held in memory.
        chunks.Clear();
        (header, data) = journey.Disk.Files[SaveData.AUTOSAVE_IDENTIFIER];
        SaveStream.Read(new MemoryStream(data), chunks, []);
        Assert.Equal(7, header.Version);
        Assert.All(chunks.Values, static chunk => Assert.Equal(7, chunk.Version));

        // Changes the given chunk itself and returns it only so that it can be used in Select.
        SaveChunk Age(SaveChunk chunk)
        {
            chunk.Version = version;
            return chunk;
        }
    }

    /// <summary>Reads a save like the save manager: first the whole stream, then each chunk.</summary>
    private static Dictionary<int, SaveChunk> Read(int version, params SaveChunk[] stored)
    {
        var memory = new MemoryStream();
        Stored(memory, stored);
        // The upgrade may put another stream in place of this one, and a ref argument needs a
        // variable of exactly the parameter's type, so the MemoryStream can't be passed directly.
        Stream stream = memory;
        // The results are ordered, and those below Discarded mean that there is still a save to
        // read.
        Assert.True(SaveUpgrader.Upgrade(new SaveDataHeader { Version = version }, ref stream) < SaveUpgradeResult.Discarded);
        var chunks = new Dictionary<int, SaveChunk>();
        SaveStream.Read(stream, chunks, []);
        Assert.NotEqual(SaveUpgradeResult.Failed, SaveUpgrader.Upgrade(chunks));
        return chunks;
    }

    private static void Stored(MemoryStream stream, params SaveChunk[] chunks) =>
        SaveStream.Write([.. chunks.Select(BinaryDataSaveChunk.ReadBinaryChunkFromChunk)], stream);

    /// <summary>
    /// The inventory block is a count of one, the item and a 1. The achievement block is a count of
    /// five and then five records of three numbers, so a new record also needs a higher count.
    /// </summary>
    private static SaveChunk Global(InventoryItemType item, int version = 3) => Chunk(SaveChunkId.Global, version,
        ((short)Identifier.GlobalInventory, Numbers(1, (int)item, 1)),
        ((short)Identifier.GlobalAchievements,
            Numbers(5, KnockFree, 0, 1, ActionRats, 0, 3, 1093070976, 0, 8, -899843392, 0, 12, Album, 15, 16)));

    private static SaveChunk Chunk(SceneIdentifier level, int version, params (short Id, byte[] Block)[] blocks) =>
        Chunk((SaveChunkId)level, version, blocks);

    private static SaveChunk Chunk(SaveChunkId id, int version, params (short Id, byte[] Block)[] blocks)
    {
        var chunk = new SaveChunk(id, version);
        var stream = chunk.GetWriteMemoryStream();
        foreach (var (number, block) in blocks)
        {
            // The limit must be set before the block is written, because it takes the stream's
            // current position as the block's start, and writing moves that position on.
            chunk.SetLimit(number, stream.Position, block.Length);
            stream.Write(block);
        }

        return chunk;
    }

    private static byte[] Write(Action<IWriter> write) => SavedState.Write(write).Bytes;
    private static byte[] Bytes(byte value) => Write(writer => writer.Write(value));
    private static byte[] Flag(bool value) => Write(writer => writer.Write(value));
    private static byte[] Flags(bool a, bool b) => Write(writer => writer.WriteFlags(a, b));

    /// <summary>
    /// The order of index and flag matters, since the acid test reads them back as a byte and then
    /// a boolean.
    /// </summary>
    private static byte[] Cycle(byte index, bool transmit) => Write(writer =>
    {
        writer.Write(index);
        writer.Write(transmit);
    });

    private static byte[] Numbers(params int[] numbers) => Write(writer =>
    {
        foreach (var number in numbers) writer.Write(number);
    });

    /// <summary>
    /// Writes a rat's state in the format of old saves: the animator's two layers, one of them in a transition, and then all values up to
    /// the health.
    /// </summary>
    private static byte[] Rat(int health) => Write(writer =>
    {
        // The first layer is in a transition and gets three more values than the second, so both
        // forms of a layer occur in one block.
        foreach (var isChanging in (bool[])[true, false])
        {
            writer.Write(1f);
            writer.Write(77);
            writer.Write(0.5f);
            writer.Write(isChanging);
            if (!isChanging) continue;
            writer.Write(0.1f);
            writer.Write(78);
            writer.Write(0f);
        }

        // The parameter with index 3 is a number and the other seven are flags.
        for (var parameter = 0; parameter < 8; parameter++)
            if (parameter == 3) writer.Write(1f);
            else writer.Write(true);
        writer.Write((byte)3);
        writer.Write(12f);
        // 21 values come before the health: seven and four for the layers, eight parameters, a
        // byte and a number. If one is missing, the upgrade finds something else in its place.
        writer.Write(health);
        writer.Write((byte)0);
    });

    private static List<byte> ReadBytes(SaveChunk chunk, short id)
    {
        // The id must exist in the chunk, as a missing reader isn't handled here.
        var reader = SaveBlocks.GetReader(chunk, id)!;
        var bytes = new List<byte>();
        while (reader.HasMore()) bytes.Add(reader.ReadByte());
        return bytes;
    }

    /// <summary>
    /// Lists the ids from the given one upwards and marks those whose first value is true with a
    /// plus. Empty blocks are left out, because there is nothing to read in them.
    /// </summary>
    private static string Shown(SaveChunk chunk, short from) => string.Join(' ', chunk.IdToLimit
        .Where(entry => entry.Key >= from && entry.Value.count > 0)
        .Select(entry => $"{entry.Key}{(SaveBlocks.GetReader(chunk, entry.Key)!.ReadBoolean() ? "+" : "")}"));

    /// <summary>Keeps a copy of the written data, because the save writer closes the stream.</summary>
    private sealed class Unclosed(MemoryStream kept) : MemoryStream
    {
        protected override void Dispose(bool disposing)
        {
            // The copy must be made before the base class closes the stream, since WriteTo fails
            // on a closed one. The length check stops a second Dispose from copying again.
            if (disposing && kept.Length == 0) WriteTo(kept);
            base.Dispose(disposing);
        }
    }
}
