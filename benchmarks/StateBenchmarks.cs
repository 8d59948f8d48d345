using System;
using System.IO;
using Engine;
using QuenbyCore.State;

namespace Vimbrel.Benchmarks;

internal sealed class StateBenchmarks : IBenchmarks
{
    public void Run(Report report)
    {
        var stream = new MemoryStream(4096);
        var state = new MemoryStreamStateWriter(stream);
        var reader = new MemoryStreamStateReader(stream);
        var plainStream = new MemoryStream(4096);
        var plain = new BinaryWriter(plainStream);
        var plainReader = new BinaryReader(plainStream);

        report.Compare(
            "write a block of 20 mixed values",
            () =>
            {
                stream.Position = 0;
                Write(state);
            },
            () =>
            {
                plainStream.Position = 0;
                Write(plain);
            },
            3.0);
        report.Compare(
            "read a block of 20 mixed values",
            () =>
            {
                stream.Position = 0;
                Read(reader);
            },
            () =>
            {
                plainStream.Position = 0;
                Read(plainReader);
            },
            3.0);
    }

    private static void Write(IWriter w)
    {
        for (var i = 0; i < 4; i++)
        {
            w.Write((byte)i);
            w.Write(i);
            w.Write(i * 0.5f);
            w.Write(new Vector3(i, i, i));
            w.Write(i == 2);
        }
    }

    // The baseline for comparison. It writes the same values as the save writer, including the type tags and counts in front of them.
    private static void Write(BinaryWriter w)
    {
        for (var i = 0; i < 4; i++)
        {
            Tag(w, 1);
            w.Write((byte)i);
            Tag(w, 6);
            w.Write(i);
            Tag(w, 5);
            w.Write(i * 0.5f);
            Tag(w, 15);
            w.Write((float)i);
            w.Write((float)i);
            w.Write((float)i);
            Tag(w, 0);
            w.Write(i == 2);
        }
    }

    private static float Read(IReader r)
    {
        var sum = 0f;
        for (var i = 0; i < 4; i++) sum += r.ReadByte() + r.ReadInt32() + r.ReadSingle() + r.ReadVector3().x + (r.ReadBoolean() ? 1f : 0f);
        return sum;
    }

    private static float Read(BinaryReader r)
    {
        var sum = 0f;
        for (var i = 0; i < 4; i++)
        {
            sum += Untag(r) + r.ReadByte();
            sum += Untag(r) + r.ReadInt32();
            sum += Untag(r) + r.ReadSingle();
            sum += Untag(r) + r.ReadSingle() + r.ReadSingle() + r.ReadSingle();
            sum += Untag(r) + (r.ReadBoolean() ? 1f : 0f);
        }

        return sum;
    }

    private static void Tag(BinaryWriter w, byte tag)
    {
        w.Write(tag);
        w.Write(1);
    }

    private static int Untag(BinaryReader r) => r.ReadByte() + r.ReadInt32();
}
