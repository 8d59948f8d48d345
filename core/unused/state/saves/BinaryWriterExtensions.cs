/*
 * Narrows long values to a chosen integer type before handing them to a BinaryWriter. Each method
 * lets Test compare the value with the type's range, then casts and writes in any case, so the
 * number of bytes depends only on the method called and later values keep their place in the
 * stream. A reader has to read the same type there.
 */
using System.IO;
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>Writes integers with a reduced number of bytes. A value that doesn't fit is logged and truncated.</summary>
public static class BinaryWriterExtensions
{
    public static void WriteByte(this BinaryWriter writer, long value)
    {
        Test(value, byte.MinValue, byte.MaxValue, "byte");
        // Only the lowest eight bits remain: 300 is logged and written as 44.
        writer.Write((byte)value);
    }

    public static void WriteSByte(this BinaryWriter writer, long value)
    {
        Test(value, sbyte.MinValue, sbyte.MaxValue, "sbyte");
        writer.Write((sbyte)value);
    }

    public static void WriteInt16(this BinaryWriter writer, long value)
    {
        Test(value, short.MinValue, short.MaxValue, "short");
        // 40000 keeps its 16 bits but is read back as -25536.
        writer.Write((short)value);
    }

    public static void WriteUInt16(this BinaryWriter writer, long value)
    {
        Test(value, ushort.MinValue, ushort.MaxValue, "ushort");
        writer.Write((ushort)value);
    }

    public static void WriteInt32(this BinaryWriter writer, long value)
    {
        Test(value, int.MinValue, int.MaxValue, "int");
        writer.Write((int)value);
    }

    public static void WriteUInt32(this BinaryWriter writer, long value)
    {
        Test(value, uint.MinValue, uint.MaxValue, "uint");
        writer.Write((uint)value);
    }

    private static void Test(long value, long min, long max, string type)
    {
        if (value < min || value > max) EngineLog.Error($"Value ({value}) is not within {type}-range");
    }
}
