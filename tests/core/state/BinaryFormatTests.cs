using System;
using System.IO;
using Engine;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests;

/// <summary>
/// Checks the exact bytes of saved values. They must never change, because later versions must be able to read existing saves.
/// </summary>
public sealed class BinaryFormatTests
{
    public static TheoryData<string, Action<IWriter>> Values => new()
    {
        { "06 01 00 00 00 05 00 00 00", w => w.Write(5) },
        { "00 01 00 00 00 01", w => w.Write(true) },
        { "0A 01 00 00 00 03 61 62 63", w => w.Write("abc") },
        { "0A 01 00 00 00 00", w => w.Write("") },
        { "02 01 00 00 00 E2 82 AC", w => w.Write('€') },
        { "03 01 00 00 00 0F 00 00 00 00 00 00 00 00 00 00 00 00 00 01 80", w => w.Write(-1.5m) },
        { "00 0A 00 00 00 01 01 00 00 00 01 01 01 00 00 00 02", w => w.Write(FirstAndTenth()) },
        { "00 0A 00 00 00 01 02", w => w.Write(FirstAndTenth(), 0, 10) },
        { "00 02 00 00 00 03", w => w.Write([false, true, true], 1, 2) },
        { "06 00 00 00 00", w => w.Write(Array.Empty<int>()) },
        { "12 01 00 00 00 FF 80 00 FF", w => w.Write(new Color(1f, 0.5f, 0f, 2f)) },
        { "12 01 00 00 00 33 66 99 FF", w => w.WriteColor(new Vector4(0.2f, 0.4f, 0.6f, 1f)) },
        { "13 01 00 00 00 01 00 00 00 40 7F FF FF", w => w.WriteColorHDR(new Color(2f, 0.5f, 1f)) },
        { "13 01 00 00 00 01 00 00 00 BF 7F FF FF", w => w.WriteColorHDR(new Color(-0.5f, 0.5f, 1f)) },
        { "08 01 00 00 00 FF", w => w.WriteSByte(-1) },
        { "01 01 00 00 00 2C", w => w.WriteByte(300) },
        { "0D 01 00 00 00 FF FF", w => w.WriteUInt16(-1) },
        { "15 01 00 00 00 00 00 80 3F 00 00 00 40 00 00 40 40 00 00 80 40", w => w.Write(new Rect(1f, 2f, 3f, 4f)) },
        { "0A 01 00 00 00 00", w => w.Write((string?)null) },
        { "", w => Assert.False(w.Write((int[]?)null)) },
    };

    [Theory]
    [MemberData(nameof(Values))]
    public void Binary_format_of_saved_values_has_not_changed(string bytes, Action<IWriter> write)
    {
        var writer = new MemoryStreamStateWriter();
        write(writer);
        Assert.Equal(bytes, BitConverter.ToString(writer.ToArray()).Replace('-', ' '));
    }

    [Fact]
    public void Matrix_is_saved_column_by_column()
    {
        var writer = new MemoryStreamStateWriter();
        writer.Write(new Matrix4x4 { m10 = 1f });
        Assert.Equal(1f, BitConverter.ToSingle(writer.ToArray(), Reader.TYPE_INFO_SIZE + sizeof(float)));
    }

    [Fact]
    public void Position_and_length_of_a_saved_block_are_stored_in_eight_bytes()
    {
        var stream = new MemoryStream();
        new StateLimit(0x10, 0x2A).Write(new BinaryWriter(stream));
        Assert.Equal([0x10, 0, 0, 0, 0x2A, 0, 0, 0], stream.ToArray());
        stream.Position = 0;
        var read = StateLimit.Read(new BinaryReader(stream));
        Assert.Equal((0x10u, 0x2Au), (read.index, read.count));
    }

    [Fact]
    public void Packed_Booleans_are_unchanged_after_saving_and_loading()
    {
        var writer = new MemoryStreamStateWriter();
        using (var flags = new BooleanWriter(writer))
            for (var i = 0; i < 9; i++) flags.Write(i % 2 == 0);
        writer.Write(7);
        var reader = new MemoryStreamStateReader(writer.ToArray());
        var packed = new BooleanReader(reader);
        for (var i = 0; i < 9; i++) Assert.Equal(i % 2 == 0, packed.Read());
        Assert.Equal(7, reader.ReadInt32());
    }

    [Fact]
    public void Null_string_is_saved_as_an_empty_string()
    {
        using var game = new SteppedGame();
        var writer = new MemoryStreamStateWriter { Context = new SceneObject("Sign") };
        writer.Write((string?)null);
        writer.Write(["a", null!]);
        writer.Write(7);
        var reader = new MemoryStreamStateReader(writer.ToArray());
        Assert.Equal("", reader.ReadString());
        Assert.Equal(new[] { "a", "" }, reader.ReadObjectRaw(out _, out _));
        Assert.Equal(7, reader.ReadInt32());
        Assert.Equal("Error: [MemoryStreamStateWriter] Parameter value can not be null [Sign]", game.Log[0].ToString());
    }

    private static bool[] FirstAndTenth() => [true, false, false, false, false, false, false, false, false, true];
}
