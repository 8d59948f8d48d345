/*
 * Checks the bytes of a SaveChunk, the test for unchanged data, the version limit and the reading
 * of damaged saves. Make builds small chunks with one byte per identifier, and Write turns a chunk
 * into bytes for comparison. Damage writes several chunks into one stream, lets Hurt spoil a copy
 * for each round and reads it back, with a fixed seed so that a failure can be repeated.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Saves;

/// <summary>Tests the stored format of saves, which must stay readable for all later versions.</summary>
public sealed class SaveChunkTests
{
    [Fact]
    public void Saved_format_of_a_level_has_not_changed()
    {
        // Each negative identifier is stored with its own range, such as 60FF for -160. From 3 on
        // only the first identifier is stored and the ranges follow in order, so the unused 5 and
        // 6 appear as zeros. The length 0500 and the five data bytes come last.
        var chunk = Make(-160, -102, 3, 4, 7);
        var bytes = Write(chunk);
        Assert.Equal(
            """
            05 07000000 0700
            60FF 00000000 01000000 9AFF 01000000 01000000 0300 02000000 01000000 03000000 01000000
            00000000 00000000 00000000 00000000 04000000 01000000 0500 0102030405
            """
                .Replace("\n", "", StringComparison.Ordinal).Replace(" ", "", StringComparison.Ordinal), Convert.ToHexString(bytes));
        var read = SaveChunk.Read(new BinaryReader(new MemoryStream(bytes)));
        Assert.Equal(bytes, Write(read));
        Assert.Equal((0u, 7), (read[5].count, read.LimitCount));
        Assert.Equal("FF070000000000000000"[..18], Convert.ToHexString(Write(new SaveChunk(SaveChunkId.Global, 7))));
    }

    [Fact]
    public void Unchanged_level_is_not_written_to_the_save_again()
    {
        var chunk = Make(1);
        var stored = BinaryDataSaveChunk.ReadBinaryChunkFromChunk(chunk);
        Assert.False(stored.WriteChunkToBinaryChunkIfDirty(chunk));
        // Asking for the write stream is enough to mark the chunk as changed, even if nothing is
        // written to it.
        chunk.GetWriteMemoryStream();
        Assert.True(stored.WriteChunkToBinaryChunkIfDirty(chunk));
    }

    [Theory]
    [InlineData(0, SaveUpgradeResult.Discarded)]
    [InlineData(1, SaveUpgradeResult.Discarded)]
    [InlineData(2, SaveUpgradeResult.Discarded)]
    [InlineData(3, SaveUpgradeResult.None)]
    [InlineData(7, SaveUpgradeResult.None)]
    [InlineData(8, SaveUpgradeResult.None)]
    public void Save_older_than_version_three_is_rejected(int version, SaveUpgradeResult result)
    {
        // The stream is the same for all rows, so the result depends on the header's version
        // alone.
        Stream stream = new MemoryStream([0, 0, 0, 0]);
        Assert.Equal(result, SaveUpgrader.Upgrade(new SaveDataHeader { Version = version }, ref stream));
    }

    /// <summary>
    /// Damages saves at random: changed bits, missing or additional bytes, and extreme numbers. Each save must be refused, or read as far
    /// as intact.
    /// </summary>
    [Fact]
    public void Damaged_save_never_causes_an_exception() => Damage(seed: 1, saves: 4000);

    /// <summary>
    /// Another seed than the short test, so this run does not begin by repeating its damage.
    /// </summary>
    [LongFact]
    public void Ten_million_damaged_saves_cause_no_exception() => Damage(seed: 2, saves: 10_000_000);

    private static void Damage(int seed, int saves)
    {
        using var game = new SteppedGame();
        var stream = new MemoryStream();
        // Make gives every chunk the identifier 5, so the data is moved into chunks numbered 0 to
        // 3, which keeps them apart in the dictionaries. The sets cover negative, positive and
        // mixed identifiers and a wide gap up to 300.
        SaveStream.Write([.. new[] { Make(-21, -22, -23), Make(-30), Make(1, 2, 3, 9, 300), Make(-160, 4, 5) }.Select(static (chunk, i) =>
        {
            var moved = new SaveChunk((SaveChunkId)i, 7);
            moved.SetChunkData(chunk);
            return BinaryDataSaveChunk.ReadBinaryChunkFromChunk(moved);
        })], stream);
        var whole = stream.ToArray();
        var random = new Random(seed);
        var (chunks, binaries) = (new Dictionary<int, SaveChunk>(), new Dictionary<int, BinaryDataSaveChunk>());
        int read = 0, refused = 0;
        for (var i = 0; i < saves; i++)
        {
            var damaged = Hurt(whole, random);
            chunks.Clear();
            binaries.Clear();
            var before = GC.GetAllocatedBytesForCurrentThread();
            try
            {
                SaveStream.Read(new MemoryStream(damaged), chunks, binaries);
                read++;
                // A save that was accepted must not contain a range reaching past its chunk's
                // data; empty ranges may have any index.
                foreach (var limit in chunks.Values.SelectMany(static chunk => chunk.IdToLimit.Select(entry => (chunk, entry.Value))))
                    Assert.True(limit.Value.index + limit.Value.count <= limit.chunk.MemoryStream.Length || limit.Value.count == 0);
            }
            catch (Exception error) when (error is IOException or InvalidDataException)
            {
                // Only these two exception types count as a refusal. Any other one, including a
                // failed assertion, leaves the loop and fails the test.
                refused++;
            }

            // A damaged length such as int.MaxValue must not lead to a huge allocation: a save of
            // 200 bytes may use 2,000 bytes plus one mebibyte.
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, damaged.Length * 10 + 1024 * 1024);
        }

        // Guards the test itself: if all saves were refused, or hardly any, the damage would test
        // little.
        Assert.True(read > 0 && refused > saves / 10, $"{read} read, {refused} refused");
    }

    private static byte[] Hurt(byte[] whole, Random random)
    {
        // One case in four is cut short and one gains up to 39 zero bytes. The rest are cloned,
        // because the loop below changes the array in place and whole is used again.
        var save = random.Next(4) switch
        {
            0 => whole[..random.Next(whole.Length)],
            1 => [.. whole, .. new byte[random.Next(40)]],
            _ => (byte[])whole.Clone(),
        };
        // Makes one to four faults. Saves of four bytes or fewer are left alone, since an
        // overwritten number needs four bytes.
        for (var wrong = random.Next(1, 5); wrong > 0 && save.Length > 4; wrong--)
        {
            var at = random.Next(save.Length - 4);
            if (random.Next(3) == 0) BitConverter.TryWriteBytes(save.AsSpan(at), random.Next(2) == 0 ? int.MaxValue : -1);
            else save[at] ^= (byte)(1 << random.Next(8));
        }

        return save;
    }

    private static SaveChunk Make(params short[] identifiers)
    {
        var chunk = new SaveChunk((SaveChunkId)5, 7);
        var stream = chunk.GetWriteMemoryStream();
        foreach (var identifier in identifiers)
        {
            stream.WriteByte((byte)(stream.Position + 1));
            // WriteByte has already moved the position on, so the byte just written starts at
            // Position - 1. The second identifier gets the value 2 at index 1.
            chunk.SetLimit(identifier, stream.Position - 1, 1);
        }

        return chunk;
    }

    private static byte[] Write(SaveChunk chunk)
    {
        var stream = new MemoryStream();
        chunk.Write(new BinaryWriter(stream));
        return stream.ToArray();
    }
}
