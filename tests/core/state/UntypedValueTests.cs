using System;
using Engine;
using QuenbyCore.State;
using Xunit;

namespace QuenbyCore.Tests;

/// <summary>Tests reading without knowledge of the types, as used by tools that display saves.</summary>
public sealed class UntypedValueTests
{
    private static readonly object[] Values =
    [
        true, (byte)200, 'ß', -1.5m, 0.1, 2.5f, -7, 1L << 40, (sbyte)-3, (short)-300, "grüß", 7u, 1UL << 63, (ushort)60_000,
        new Vector2(1f, 2f), new Vector3(1f, 2f, 3f), new Vector4(1f, 2f, 3f, 4f), new Matrix4x4 { m10 = 1f }, new Color32(1, 2, 3, 4),
        new Color(2f, 1f, 0f),
        new Quaternion(0f, 1f, 0f, 0f), new Rect(1f, 2f, 3f, 4f), typeof(SaveValueType),
    ];

    [Fact]
    public void Values_and_arrays_of_every_type_are_unchanged_after_loading()
    {
        var writer = new MemoryStreamStateWriter();
        for (var type = SaveValueType.Bool; type <= SaveValueType.Type; type++) writer.WriteObjectRaw(type, 1, Values[(int)type]);
        writer.WriteObjectRaw(SaveValueType.Int, 3, new[] { 1, 2, 3 });
        writer.WriteObjectRaw(SaveValueType.Bool, 9, new[] { true, false, false, false, false, false, false, false, true });
        writer.WriteObjectRaw(SaveValueType.String, 2, new[] { "a", "" });
        writer.WriteObjectRaw(SaveValueType.Color, 1, new[] { new Color32(255, 0, 0, 255), default });

        var reader = new MemoryStreamStateReader(writer.ToArray());
        for (var type = SaveValueType.Bool; type <= SaveValueType.Type; type++)
        {
            Assert.Equal(Values[(int)type], reader.ReadObjectRaw(out var found, out var count));
            Assert.Equal((type, 1), (found, count));
        }

        Assert.Equal(new[] { 1, 2, 3 }, reader.ReadObjectRaw(out _, out _));
        Assert.Equal(new[] { true, false, false, false, false, false, false, false, true }, reader.ReadObjectRaw(out _, out _));
        Assert.Equal(new[] { "a", "" }, reader.ReadObjectRaw(out _, out _));
        Assert.Equal(new[] { new Color(1f, 0f, 0f), default }, reader.ReadObjectRaw(out _, out _));
        Assert.Null(reader.ReadObjectRaw(out _, out _));
    }

    [Theory]
    [InlineData(SaveValueType.Bool)]
    [InlineData(SaveValueType.String)]
    [InlineData((SaveValueType)99)]
    public void Invalid_array_length_in_a_damaged_save_is_read_as_null(SaveValueType type)
    {
        byte[] state = [(byte)type, .. BitConverter.GetBytes(int.MaxValue), 1, 2, 3, 4, 5, 6, 7, 8];
        Assert.Null(new MemoryStreamStateReader(state).ReadObjectRaw(out _, out _));
        Assert.InRange(new MemoryStreamStateReader(state).Analyze().Length, 1, 1000);
    }

    [Fact]
    public void Analysis_of_saved_data_lists_the_type_and_value_of_each_entry()
    {
        var writer = new MemoryStreamStateWriter();
        writer.Write((byte)5);
        writer.Write("crate");
        writer.Write(new Vector3(1f, 0.5f, 0f));
        writer.Write([7, 8]);
        Assert.Equal(
            """
            [0000:0005]	Byte : 005 [00000101]
            [0006:0011]	String : crate
            [0017:0022]	Vector3 : (x:1.0000, y:0.5000, z:0.0000)
            [0034]		Int (2) :
            [0039]		  7
            [0043]		  8
            [0047]		End of Stream


            0020 (43 %)	bytes from types
            0027 (57 %)	bytes from values
            0047 (100 %)	bytes total
            """.ReplaceLineEndings("\n"),
            new MemoryStreamStateReader(writer.ToArray()).Analyze());
    }

    [Fact]
    public void Invalid_text_length_in_a_damaged_save_does_not_exhaust_the_memory()
    {
        byte[] damaged = [(byte)SaveValueType.String, 1, 0, 0, 0, 0xFF, 0xFF, 0xFF, 0xFF, 0x07];
        var reader = new MemoryStreamStateReader(damaged);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Null(reader.ReadString());
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100_000);
    }
}
