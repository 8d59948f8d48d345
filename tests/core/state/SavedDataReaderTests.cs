using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.State;
using Xunit;

namespace QuenbyCore.Tests;

public sealed class SavedDataReaderTests : IDisposable
{
    private readonly List<string> log = [];

    public SavedDataReaderTests() => EngineLog.Written += Note;

    public void Dispose() => EngineLog.Written -= Note;

    [Fact]
    public void Saved_value_of_an_unexpected_type_is_skipped_and_logged()
    {
        var writer = new MemoryStreamStateWriter();
        writer.Write(1.5f);
        writer.Write([1, 2]);
        writer.Write(9);
        var reader = new MemoryStreamStateReader(writer.ToArray());
        Assert.Equal(0, reader.ReadInt32());
        Assert.False(reader.Read(new float[2]));
        Assert.Equal(9, reader.ReadInt32());
        Assert.Equal("[MemoryStreamStateReader] Type is wrong. Expected Int Got Float", log[0]);
    }

    [Fact]
    public void Component_cannot_read_beyond_its_own_saved_data()
    {
        var stream = MemoryStreamStateReader.FromByteArray(new byte[200]);
        stream.Position = 100;
        stream.Write([(byte)SaveValueType.Int, 1, 0, 0, 0, 42, 0, 0, 0]);
        var limit = new ReferenceStateLimit();
        limit.Read(new StateLimit(100, 9));
        var reader = new LimitedMemoryStreamReader(stream, limit);
        stream.Position = 100;
        Assert.Equal(42, reader.ReadInt32());
        Assert.True(limit.IsAtStateEnd(reader.Position));
        Assert.Equal(0, reader.ReadInt32());
        Assert.Equal(109, reader.Position);

        stream.Position = 100;
        using (new SingleReadLimitedMemoryStreamReader(reader)) reader.ReadByte();
        Assert.Contains("Did not read the entire state.", log);
    }

    [Fact]
    public void Random_values_are_unchanged_after_saving_and_loading()
    {
        var random = new Random(1);
        var stream = new System.IO.MemoryStream();
        var writer = new MemoryStreamStateWriter(stream);
        var reader = new MemoryStreamStateReader(stream);
        for (var i = 0; i < 100_000; i++)
        {
            stream.SetLength(0);
            var kinds = RandomKinds(random);
            var seed = random.Next();
            var source = new Random(seed);
            foreach (var kind in kinds) StateSample.Write(writer, kind, source);
            stream.Position = 0;
            source = new Random(seed);
            foreach (var kind in kinds) StateSample.Check(reader, kind, source);
            Assert.Equal(stream.Length, stream.Position);
        }

        Assert.Empty(log);
    }

    [Fact]
    public void Damaged_saved_data_never_causes_an_exception()
    {
        EngineLog.Written -= Note; // A hundred thousand damaged blocks have much to say.
        var console = (Console.Out, Console.Error);
        Console.SetError(System.IO.TextWriter.Null);
        try
        {
            var random = new Random(2);
            var limit = new ReferenceStateLimit();
            for (var i = 0; i < 100_000; i++)
            {
                var kinds = RandomKinds(random);
                var writer = new MemoryStreamStateWriter();
                foreach (var kind in kinds) StateSample.Write(writer, kind, random);
                var bytes = Damage(writer.ToArray(), random);
                var blockEnd = bytes.Length;
                using var reader = new LimitedMemoryStreamReader(MemoryStreamStateReader.FromByteArray([.. bytes, .. new byte[64]]), limit);
                limit.Read(new StateLimit(0, (uint)blockEnd));
                foreach (var kind in kinds) StateSample.Read(reader, kind);
                Assert.True(reader.Position <= blockEnd);
            }
        }
        finally
        {
            Console.SetError(console.Error);
            EngineLog.Written += Note;
        }
    }

    private static int[] RandomKinds(Random random) =>
        [.. Enumerable.Range(0, random.Next(1, 6)).Select(_ => random.Next(StateSample.Kinds))];

    private static byte[] Damage(byte[] bytes, Random random)
    {
        switch (random.Next(4))
        {
            case 0: return bytes[..random.Next(bytes.Length + 1)];
            case 1: return [.. bytes, .. bytes];
            case 2:
                for (var i = 0; i < 3; i++) bytes[random.Next(bytes.Length)] ^= (byte)(1 << random.Next(8));
                return bytes;
            default:
                random.NextBytes(bytes.AsSpan(random.Next(bytes.Length)));
                return bytes;
        }
    }

    private void Note(LogEntry entry) => log.Add(entry.Message);
}
