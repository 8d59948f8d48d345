using System;
using Engine;
using QuenbyCore.State;
using Xunit;

namespace QuenbyCore.Tests;

/// <summary>Writes and checks random values of all types that can be saved. The same seed produces the same values.</summary>
internal static class StateSample
{
    public const int Kinds = 20;

    public static void Write(IWriter writer, int kind, Random r)
    {
        switch (kind)
        {
            case 0: writer.Write(r.Next(2) == 0); break;
            case 1: writer.Write((byte)r.Next(256)); break;
            case 2: writer.Write((char)r.Next(0x20, 0xD000)); break;
            case 3: writer.Write((decimal)r.NextDouble() * r.Next()); break;
            case 4: writer.Write(r.NextDouble()); break;
            case 5: writer.Write(r.NextSingle()); break;
            case 6: writer.Write(r.Next()); break;
            case 7: writer.Write(r.NextInt64()); break;
            case 8: writer.WriteSByte(r.Next(-128, 128)); break;
            case 9: writer.WriteInt16(r.Next(-32768, 32768)); break;
            case 10: writer.Write(Text(r)); break;
            case 11: writer.Write(new Vector3(r.NextSingle(), r.NextSingle(), r.NextSingle())); break;
            case 12: writer.Write(new Color32((byte)r.Next(256), (byte)r.Next(256), 3, 4)); break;
            case 13: writer.WriteColorHDR(new Color(1.5f + r.NextSingle(), 1f, 0f, 1f)); break;
            case 14: writer.Write(Quaternion.Euler(r.Next(360), r.Next(360), 0f)); break;
            case 15: writer.Write([r.Next(), r.Next(), r.Next()]); break;
            case 16: writer.Write([r.Next(2) == 0, true, false, r.Next(2) == 0, true, true, true, false, r.Next(2) == 0]); break;
            case 17: writer.Write([r.Next(2) == 0, true, false, r.Next(2) == 0, true, true, true, false, r.Next(2) == 0], 0, 9); break;
            case 18: writer.Write([Text(r), Text(r)]); break;
            default: writer.Write(['a', 'ß', (char)r.Next(0x20, 0xD000)]); break;
        }
    }

    /// <summary>Reads a value and compares it with the one from the random source.</summary>
    public static void Check(IReader reader, int kind, Random r)
    {
        var expected = new MemoryStreamStateWriter();
        Write(expected, kind, r);
        var actual = new MemoryStreamStateWriter();
        Copy(reader, actual, kind);
        Assert.Equal(expected.ToArray(), actual.ToArray());
    }

    public static void Read(IReader reader, int kind) => Copy(reader, null, kind);

    private static void Copy(IReader reader, IWriter? to, int kind)
    {
        switch (kind)
        {
            case 0: var b = reader.ReadBoolean(); to?.Write(b); break;
            case 1: var y = reader.ReadByte(); to?.Write(y); break;
            case 2: var c = reader.ReadChar(); to?.Write(c); break;
            case 3: var m = reader.ReadDecimal(); to?.Write(m); break;
            case 4: var d = reader.ReadDouble(); to?.Write(d); break;
            case 5: var f = reader.ReadSingle(); to?.Write(f); break;
            case 6: var i = reader.ReadInt32(); to?.Write(i); break;
            case 7: var l = reader.ReadInt64(); to?.Write(l); break;
            case 8: var sb = reader.ReadSByte(); to?.Write(sb); break;
            case 9: var sh = reader.ReadInt16(); to?.Write(sh); break;
            case 10: var s = reader.ReadString(); to?.Write(s); break;
            case 11: var v = reader.ReadVector3(); to?.Write(v); break;
            case 12: var col = reader.ReadColor32(); to?.Write(col); break;
            case 13: var hdr = reader.ReadColorHDR(); to?.WriteColorHDR(hdr); break;
            case 14: var q = reader.ReadQuaternion(); to?.Write(q); break;
            case 15: var ints = new int[3]; reader.Read(ints); to?.Write(ints); break;
            case 16: var bools = new bool[9]; reader.Read(bools); to?.Write(bools); break;
            case 17: var ranged = new bool[9]; reader.Read(ranged, 0, 9); to?.Write(ranged, 0, 9); break;
            case 18: var texts = new string[2]; reader.Read(texts); to?.Write(texts); break;
            default: var chars = new char[3]; reader.Read(chars); to?.Write(chars); break;
        }
    }

    private static string Text(Random r) => new((char)r.Next(0x20, 0x3000), r.Next(200));
}
