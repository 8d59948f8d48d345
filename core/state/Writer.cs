using System;
using System.Buffers;
using System.Buffers.Binary;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using Engine;

namespace QuenbyCore.State;

/// <summary>
/// Writes values in the save format: a type tag, a 32-bit count, and the values in little-endian order without padding. The engine's value
/// types have the same memory layout, so they are copied directly.
/// </summary>
public abstract partial class Writer : IWriter
{
    /// <summary>The object whose state is being written; error messages contain its name. Must be set for each object.</summary>
    public EngineObject? Context { get; set; }

    /// <summary>The position in the stream, or -1 if the stream doesn't support it.</summary>
    public abstract long Position { get; }

    protected abstract void WriteBytes(ReadOnlySpan<byte> bytes);

    public void WriteTypeInfo(SaveValueType type, int count)
    {
        Span<byte> info = stackalloc byte[Reader.TYPE_INFO_SIZE];
        FillTypeInfo(info, type, count);
        WriteBytes(info);
    }

    public void Write(double value) => WriteOne(SaveValueType.Double, value);
    public bool Write(double[]? buffer) => WriteAll<double>(SaveValueType.Double, buffer);
    public void Write(ulong value) => WriteOne(SaveValueType.ULong, value);
    public bool Write(ulong[]? buffer) => WriteAll<ulong>(SaveValueType.ULong, buffer);
    public void Write(uint value) => WriteOne(SaveValueType.UInt, value);
    public bool Write(uint[]? buffer) => WriteAll<uint>(SaveValueType.UInt, buffer);
    public void Write(ushort value) => WriteOne(SaveValueType.UShort, value);
    public bool Write(ushort[]? buffer) => WriteAll<ushort>(SaveValueType.UShort, buffer);
    public void Write(float value) => WriteOne(SaveValueType.Float, value);
    public bool Write(float[]? buffer) => WriteAll<float>(SaveValueType.Float, buffer);
    public void Write(sbyte value) => WriteOne(SaveValueType.SByte, value);
    public bool Write(sbyte[]? buffer) => WriteAll<sbyte>(SaveValueType.SByte, buffer);
    public void Write(long value) => WriteOne(SaveValueType.Long, value);
    public bool Write(long[]? buffer) => WriteAll<long>(SaveValueType.Long, buffer);
    public void Write(int value) => WriteOne(SaveValueType.Int, value);
    public bool Write(int[]? buffer) => WriteAll<int>(SaveValueType.Int, buffer);
    public void Write(byte value) => WriteOne(SaveValueType.Byte, value);
    public bool Write(byte[]? buffer) => WriteAll<byte>(SaveValueType.Byte, buffer);
    public void Write(short value) => WriteOne(SaveValueType.Short, value);
    public bool Write(short[]? buffer) => WriteAll<short>(SaveValueType.Short, buffer);
    public void Write(bool value) => WriteOne(SaveValueType.Bool, value ? (byte)1 : (byte)0);
    public void Write(Vector2 value) => WriteOne(SaveValueType.Vector2, value);
    public bool Write(Vector2[]? buffer) => WriteAll<Vector2>(SaveValueType.Vector2, buffer);
    public void Write(Vector3 value) => WriteOne(SaveValueType.Vector3, value);
    public bool Write(Vector3[]? buffer) => WriteAll<Vector3>(SaveValueType.Vector3, buffer);
    public void Write(Vector4 value) => WriteOne(SaveValueType.Vector4, value);
    public bool Write(Vector4[]? buffer) => WriteAll<Vector4>(SaveValueType.Vector4, buffer);
    public void Write(Matrix4x4 value) => WriteOne(SaveValueType.Matrix, value);
    public bool Write(Matrix4x4[]? buffer) => WriteAll<Matrix4x4>(SaveValueType.Matrix, buffer);
    public void Write(Color value) => WriteOne(SaveValueType.Color, (Color32)value);
    public void Write(Color32 value) => WriteOne(SaveValueType.Color, value);
    public bool Write(Color32[]? buffer) => WriteAll<Color32>(SaveValueType.Color, buffer);
    public void Write(Quaternion value) => WriteOne(SaveValueType.Quaternion, value);
    public bool Write(Quaternion[]? buffer) => WriteAll<Quaternion>(SaveValueType.Quaternion, buffer);
    public void Write(Rect value) => WriteOne(SaveValueType.Rect, value);
    public bool Write(Rect[]? buffer) => WriteAll<Rect>(SaveValueType.Rect, buffer);

    public bool Write(byte[]? buffer, int index, int count)
    {
        if (buffer is null) return LogNullBufferError();
        WriteTypeInfo(SaveValueType.Byte, count);
        WriteBytes(buffer.AsSpan(index, count));
        return true;
    }

    public void Write(decimal value)
    {
        WriteTypeInfo(SaveValueType.Decimal, 1);
        WritePayload(value);
    }

    public bool Write(decimal[]? buffer)
    {
        if (buffer is null) return LogNullBufferError();
        WriteTypeInfo(SaveValueType.Decimal, buffer.Length);
        foreach (var value in buffer) WritePayload(value);
        return true;
    }

    // The format can't represent null, so null is written as an empty text. If nothing were written, the reader would take the following
    // values for this text.
    public void Write(string? value)
    {
        if (value is null) LogNullParameterError("value");
        WriteTypeInfo(SaveValueType.String, 1);
        WritePayload(value ?? "");
    }

    public bool Write(string[]? buffer)
    {
        if (buffer is null) return LogNullBufferError();
        if (Array.IndexOf(buffer, null) >= 0) LogNullParameterError("value");
        WriteTypeInfo(SaveValueType.String, buffer.Length);
        foreach (var value in buffer) WritePayload(value ?? "");
        return true;
    }

    public void Write(char value)
    {
        WriteTypeInfo(SaveValueType.Char, 1);
        WriteText([value]);
    }

    public bool Write(char[]? buffer) => Write(buffer, 0, buffer?.Length ?? 0);

    public bool Write(char[]? buffer, int index, int count)
    {
        if (buffer is null) return LogNullBufferError();
        WriteTypeInfo(SaveValueType.Char, count);
        WriteText(buffer.AsSpan(index, count));
        return true;
    }

    public bool Write(bool[]? buffer)
    {
        if (buffer is null) return LogNullBufferError();
        WriteTypeInfo(SaveValueType.Bool, buffer.Length);
        var packed = new BooleanWriter(this);
        foreach (var value in buffer) packed.Write(value);
        packed.Close();
        return true;
    }

    public bool Write(bool[]? buffer, int index, int count)
    {
        if (buffer is null) return LogNullBufferError();
        WriteTypeInfo(SaveValueType.Bool, count);
        for (var start = 0; start < count; start += BooleanPacker.BITS_IN_BYTE)
        {
            byte pack = 0;
            for (var bit = 0; bit < BooleanPacker.BITS_IN_BYTE && start + bit < count; bit++)
                pack = BooleanPacker.Set(pack, bit, buffer[index + start + bit]);
            WriteBytes([pack]);
        }

        return true;
    }

    public bool Write(Color[]? buffer)
    {
        if (buffer is null) return LogNullBufferError();
        WriteTypeInfo(SaveValueType.Color, buffer.Length);
        foreach (var color in buffer) WritePayload((Color32)color);
        return true;
    }

    /// <summary>
    /// Writes components between 0 and 1 as bytes and the others as floats. A flag byte stores which components are floats.
    /// </summary>
    public void WriteColorHDR(Color value)
    {
        WriteTypeInfo(SaveValueType.ColorHDR, 1);
        Span<byte> payload = stackalloc byte[17];
        var length = 1;
        for (var i = 0; i < 4; i++)
        {
            var component = ((Vector4)value)[i];
            if (component is < 0f or > 1f)
            {
                payload[0] |= (byte)(1 << i);
                BinaryPrimitives.WriteSingleLittleEndian(payload[length..], component);
                length += sizeof(float);
            }
            else
            {
                // Truncated instead of rounded, for compatibility with older saves.
                payload[length++] = (byte)(int)(component * 255.0);
            }
        }

        WriteBytes(payload[..length]);
    }

    public void WriteSByte(int value) => Write((sbyte)InRange(value, sbyte.MinValue, sbyte.MaxValue, "sbyte"));
    public void WriteByte(int value) => Write((byte)InRange(value, byte.MinValue, byte.MaxValue, "byte"));
    public void WriteInt16(int value) => Write((short)InRange(value, short.MinValue, short.MaxValue, "short"));
    public void WriteUInt16(int value) => Write((ushort)InRange(value, ushort.MinValue, ushort.MaxValue, "ushort"));

    public bool WriteSByte(int[]? buffer) =>
        WriteEach(SaveValueType.SByte, buffer, static (w, v) =>
            w.WritePayload((sbyte)w.InRange(v, sbyte.MinValue, sbyte.MaxValue, "sbyte")));
    public bool WriteByte(int[]? buffer) =>
        WriteEach(SaveValueType.Byte, buffer, static (w, v) => w.WritePayload((byte)w.InRange(v, byte.MinValue, byte.MaxValue, "byte")));
    public bool WriteInt16(int[]? buffer) =>
        WriteEach(SaveValueType.Short, buffer, static (w, v) =>
            w.WritePayload((short)w.InRange(v, short.MinValue, short.MaxValue, "short")));
    public bool WriteUInt16(int[]? buffer) =>
        WriteEach(SaveValueType.UShort, buffer, static (w, v) =>
            w.WritePayload((ushort)w.InRange(v, ushort.MinValue, ushort.MaxValue, "ushort")));

    public void WriteVector2(Vector4 value) => Write((Vector2)value);
    public bool WriteVector2(Vector4[]? buffer) => WriteEach(SaveValueType.Vector2, buffer, static (w, v) => w.WritePayload((Vector2)v));
    public void WriteVector3(Vector4 value) => Write((Vector3)value);
    public bool WriteVector3(Vector4[]? buffer) => WriteEach(SaveValueType.Vector3, buffer, static (w, v) => w.WritePayload((Vector3)v));
    public void WriteColor(Vector4 value) => Write((Color)value);
    public bool WriteColor(Vector4[]? buffer) => WriteEach(SaveValueType.Color, buffer, static (w, v) => w.WritePayload((Color32)(Color)v));

    // Rectangles and rotations are stored as four floats and differ from vectors only in the tag.
    public void WriteRect(Vector4 value) => WriteOne(SaveValueType.Rect, value);
    public bool WriteRect(Vector4[]? buffer) => WriteAll<Vector4>(SaveValueType.Rect, buffer);
    public void WriteQuaternion(Vector4 value) => WriteOne(SaveValueType.Quaternion, value);
    public bool WriteQuaternion(Vector4[]? buffer) => WriteAll<Vector4>(SaveValueType.Quaternion, buffer);

    public void Write(IState state) => state.GetState(this);

    private static void FillTypeInfo(Span<byte> info, SaveValueType type, int count)
    {
        info[0] = (byte)type;
        BinaryPrimitives.WriteInt32LittleEndian(info[1..], count);
    }

    // Written in one call, because a state consists of many small values.
    private void WriteOne<T>(SaveValueType type, T value) where T : unmanaged
    {
        Span<byte> bytes = stackalloc byte[Reader.TYPE_INFO_SIZE + Unsafe.SizeOf<T>()];
        FillTypeInfo(bytes, type, 1);
        MemoryMarshal.Write(bytes[Reader.TYPE_INFO_SIZE..], in value);
        WriteBytes(bytes);
    }

    private bool WriteAll<T>(SaveValueType type, T[]? buffer) where T : unmanaged
    {
        if (buffer is null) return LogNullBufferError();
        WriteTypeInfo(type, buffer.Length);
        WriteBytes(MemoryMarshal.AsBytes(buffer.AsSpan()));
        return true;
    }

    private bool WriteEach<T>(SaveValueType type, T[]? buffer, Action<Writer, T> write)
    {
        if (buffer is null) return LogNullBufferError();
        WriteTypeInfo(type, buffer.Length);
        foreach (var value in buffer) write(this, value);
        return true;
    }

    private void WritePayload<T>(T value) where T : unmanaged => WriteBytes(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));

    private void WritePayload(decimal value)
    {
        // Decimal.GetBits returns the parts in another order than the save format uses.
        Span<int> words = stackalloc int[4];
        decimal.GetBits(value, words);
        WriteBytes(MemoryMarshal.AsBytes(words));
    }

    private void WritePayload(string text)
    {
        Span<byte> prefix = stackalloc byte[5];
        var length = 0;
        var rest = (uint)Encoding.UTF8.GetByteCount(text);
        for (; rest > 0x7F; rest >>= 7) prefix[length++] = (byte)(rest | 0x80);
        prefix[length++] = (byte)rest;
        WriteBytes(prefix[..length]);
        WriteText(text);
    }

    private void WriteText(ReadOnlySpan<char> text)
    {
        if (text.Length <= 128)
        {
            Span<byte> small = stackalloc byte[128 * 3];
            WriteBytes(small[..Encoding.UTF8.GetBytes(text, small)]);
            return;
        }

        var rented = ArrayPool<byte>.Shared.Rent(Encoding.UTF8.GetMaxByteCount(text.Length));
        WriteBytes(rented.AsSpan(0, Encoding.UTF8.GetBytes(text, rented)));
        ArrayPool<byte>.Shared.Return(rented);
    }

    private int InRange(int value, int min, int max, string type)
    {
        if (value < min || value > max) LogError("Value {0} is out of {1} range.", value, type);
        return value;
    }

    protected bool LogNullBufferError()
    {
        LogError("Buffer can not be null");
        return false;
    }

    protected void LogNullParameterError(string name) => LogError("Parameter {0} can not be null", name);

    protected virtual void LogError(string format, params object[] args) =>
        EngineLog.Error($"[{GetType().Name}] {string.Format(CultureInfo.InvariantCulture, format, args)}", Context);
}
