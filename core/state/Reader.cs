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
/// Reads data written by a <see cref="Writer"/>. Types and lengths are checked, so that a damaged save leads to logged errors and default
/// values, never to an exception.
/// </summary>
public abstract partial class Reader : IReader
{
    public const int TYPE_INFO_SIZE = 5;
    public const int MATRIX_SIZE = 16;

    /// <summary>The object whose state is being read; error messages contain its name. Must be set for each object.</summary>
    public EngineObject? Context { get; set; }

    /// <summary>The position in the stream, or -1 if the stream doesn't support it.</summary>
    public abstract long Position { get; }

    public abstract bool CanRead(long byteCount);

    /// <summary>Fills the span. Called only after <see cref="CanRead"/> has returned true.</summary>
    protected abstract void ReadBytes(Span<byte> bytes);

    public bool CanReadTypeInfo => CanRead(TYPE_INFO_SIZE);

    public bool ReadTypeInfo(out SaveValueType type, out int count)
    {
        type = default;
        count = 0;
        if (!CanReadTypeInfo)
        {
            LogError("Cannot read size of type info");
            return false;
        }

        Span<byte> info = stackalloc byte[TYPE_INFO_SIZE];
        ReadBytes(info);
        type = (SaveValueType)info[0];
        count = BinaryPrimitives.ReadInt32LittleEndian(info[1..]);
        return true;
    }

    /// <summary>Reads the type information and returns whether it is the expected one. Otherwise skips the value.</summary>
    public bool ReadAssertTypeInfo(SaveValueType type, int count)
    {
        if (!ReadTypeInfo(out var foundType, out var foundCount)) return false;
        if (foundType == type && foundCount == count) return true;
        if (foundType != type) LogError("Type is wrong. Expected {0} Got {1}", type, foundType);
        if (foundCount != count) LogError("Count is wrong. Expected {0} Got {1}", count, foundCount);
        SkipByValueType(type, count);
        return false;
    }

    public bool ReadBoolean() => ReadOne<byte>(SaveValueType.Bool, nameof(Boolean)) != 0;
    public byte ReadByte() => ReadOne<byte>(SaveValueType.Byte);
    public bool Read(byte[]? buffer) => ReadAll(SaveValueType.Byte, buffer);
    public double ReadDouble() => ReadOne<double>(SaveValueType.Double);
    public bool Read(double[]? buffer) => ReadAll(SaveValueType.Double, buffer);
    public short ReadInt16() => ReadOne<short>(SaveValueType.Short);
    public bool Read(short[]? buffer) => ReadAll(SaveValueType.Short, buffer);
    public int ReadInt32() => ReadOne<int>(SaveValueType.Int);
    public bool Read(int[]? buffer) => ReadAll(SaveValueType.Int, buffer);
    public long ReadInt64() => ReadOne<long>(SaveValueType.Long);
    public bool Read(long[]? buffer) => ReadAll(SaveValueType.Long, buffer);
    public sbyte ReadSByte() => ReadOne<sbyte>(SaveValueType.SByte);
    public bool Read(sbyte[]? buffer) => ReadAll(SaveValueType.SByte, buffer);
    public float ReadSingle() => ReadOne<float>(SaveValueType.Float);
    public bool Read(float[]? buffer) => ReadAll(SaveValueType.Float, buffer);
    public ushort ReadUInt16() => ReadOne<ushort>(SaveValueType.UShort);
    public bool Read(ushort[]? buffer) => ReadAll(SaveValueType.UShort, buffer);
    public uint ReadUInt32() => ReadOne<uint>(SaveValueType.UInt);
    public bool Read(uint[]? buffer) => ReadAll(SaveValueType.UInt, buffer);
    public ulong ReadUInt64() => ReadOne<ulong>(SaveValueType.ULong);
    public bool Read(ulong[]? buffer) => ReadAll(SaveValueType.ULong, buffer);
    public Vector2 ReadVector2() => ReadOne<Vector2>(SaveValueType.Vector2);
    public bool Read(Vector2[]? buffer) => ReadAll(SaveValueType.Vector2, buffer);
    public Vector3 ReadVector3() => ReadOne<Vector3>(SaveValueType.Vector3);
    public bool Read(Vector3[]? buffer) => ReadAll(SaveValueType.Vector3, buffer);
    public Vector4 ReadVector4() => ReadOne<Vector4>(SaveValueType.Vector4);
    public bool Read(Vector4[]? buffer) => ReadAll(SaveValueType.Vector4, buffer);
    public Matrix4x4 ReadMatrix() => ReadOne<Matrix4x4>(SaveValueType.Matrix);
    public bool Read(Matrix4x4[]? buffer) => ReadAll(SaveValueType.Matrix, buffer);
    public Color32 ReadColor32() => ReadOne<Color32>(SaveValueType.Color);
    public bool Read(Color32[]? buffer) => ReadAll(SaveValueType.Color, buffer);
    public Color ReadColor() => ReadColor32();
    public Quaternion ReadQuaternion() => ReadOne<Quaternion>(SaveValueType.Quaternion);
    public bool Read(Quaternion[]? buffer) => ReadAll(SaveValueType.Quaternion, buffer);
    public bool ReadQuaternion(Vector4[]? buffer) => ReadAll(SaveValueType.Quaternion, buffer);
    public Rect ReadRect() => ReadOne<Rect>(SaveValueType.Rect);
    public bool Read(Rect[]? buffer) => ReadAll(SaveValueType.Rect, buffer);
    public bool ReadRect(Vector4[]? buffer) => ReadAll(SaveValueType.Rect, buffer);

    public bool ReadByte(int[]? buffer) => ReadEach<byte, int>(SaveValueType.Byte, buffer, static v => v);
    public bool ReadSByte(int[]? buffer) => ReadEach<sbyte, int>(SaveValueType.SByte, buffer, static v => v);
    public bool ReadInt16(int[]? buffer) => ReadEach<short, int>(SaveValueType.Short, buffer, static v => v);
    public bool ReadUInt16(int[]? buffer) => ReadEach<ushort, int>(SaveValueType.UShort, buffer, static v => v);
    public bool ReadVector2(Vector4[]? buffer) => ReadEach<Vector2, Vector4>(SaveValueType.Vector2, buffer, static v => v);
    public bool ReadVector3(Vector4[]? buffer) => ReadEach<Vector3, Vector4>(SaveValueType.Vector3, buffer, static v => v);
    public bool ReadColor(Vector4[]? buffer) =>
        ReadEach<Color32, Vector4>(SaveValueType.Color, buffer, static v => (Color)v, nameof(Color));
    public bool Read(Color[]? buffer) => ReadEach<Color32, Color>(SaveValueType.Color, buffer, static v => v);

    public int Read(byte[]? buffer, int index, int count)
    {
        if (buffer is null) LogNullBufferError();
        else if (ReadAssertTypeInfo(SaveValueType.Byte, count) && CanReadOrLog(count, "Byte[]"))
        {
            ReadBytes(buffer.AsSpan(index, count));
            return count;
        }

        return 0;
    }

    public bool Read(bool[]? buffer)
    {
        if (buffer is null) return LogNullBufferError();
        if (!ReadAssertTypeInfo(SaveValueType.Bool, buffer.Length) || !CanReadOrLog(6L * Bytes(buffer.Length), "Boolean[]")) return false;
        var packed = new BooleanReader(this);
        for (var i = 0; i < buffer.Length; i++) buffer[i] = packed.Read();
        return true;
    }

    public int Read(bool[]? buffer, int index, int count)
    {
        if (buffer is null) LogNullBufferError();
        if (buffer is null || !ReadAssertTypeInfo(SaveValueType.Bool, count) || !CanReadOrLog(Bytes(count), "Boolean[]")) return 0;
        for (var i = 0; i < count;)
        {
            var pack = ReadPayload<byte>();
            for (var bit = 0; bit < BooleanPacker.BITS_IN_BYTE && i < count; bit++, i++) buffer[index + i] = BooleanPacker.Get(pack, bit);
        }

        return count;
    }

    public char ReadChar()
    {
        Span<char> one = stackalloc char[1];
        return ReadAssertTypeInfo(SaveValueType.Char, 1) && CanReadOrLog(1, nameof(Char)) && ReadText(one) ? one[0] : default;
    }

    public bool Read(char[]? buffer) => buffer is null ? LogNullBufferError() : ReadChars(buffer);

    public int Read(char[]? buffer, int index, int count)
    {
        if (buffer is null) LogNullBufferError();
        return buffer is not null && ReadChars(buffer.AsSpan(index, count)) ? count : 0;
    }

    public decimal ReadDecimal() =>
        ReadAssertTypeInfo(SaveValueType.Decimal, 1) && CanReadOrLog(sizeof(decimal), nameof(Decimal)) ? ReadDecimalPayload() : 0m;

    public bool Read(decimal[]? buffer)
    {
        if (buffer is null) return LogNullBufferError();
        if (!ReadAssertTypeInfo(SaveValueType.Decimal, buffer.Length) || !CanReadOrLog((long)sizeof(decimal) * buffer.Length, "Decimal[]"))
            return false;
        for (var i = 0; i < buffer.Length; i++) buffer[i] = ReadDecimalPayload();
        return true;
    }

    public string? ReadString() => ReadAssertTypeInfo(SaveValueType.String, 1) && CanRead(1) ? ReadStringPayload() : null;

    public bool Read(string[]? buffer)
    {
        if (buffer is null) return LogNullBufferError();
        if (!ReadAssertTypeInfo(SaveValueType.String, buffer.Length) || !CanReadOrLog(buffer.Length, "String[]")) return false;
        var texts = new string[buffer.Length];
        for (var i = 0; i < texts.Length; i++)
        {
            if (ReadStringPayload() is not { } text) return false;
            texts[i] = text;
        }

        texts.CopyTo(buffer, 0);
        return true;
    }

    public Color ReadColorHDR() =>
        ReadAssertTypeInfo(SaveValueType.ColorHDR, 1) && CanReadOrLog(1, nameof(Color)) ? ReadColorHDRPayload() : default;

    private static long Bytes(int booleans) => (booleans + 7L) / BooleanPacker.BITS_IN_BYTE;

    private T ReadOne<T>(SaveValueType type, string? name = null) where T : unmanaged =>
        ReadAssertTypeInfo(type, 1) && CanReadOrLog(Unsafe.SizeOf<T>(), name ?? typeof(T).Name) ? ReadPayload<T>() : default;

    private bool ReadAll<T>(SaveValueType type, T[]? buffer) where T : unmanaged
    {
        if (buffer is null) return LogNullBufferError();
        if (!ReadAssertTypeInfo(type, buffer.Length)) return false;
        if (!CanRead((long)Unsafe.SizeOf<T>() * buffer.Length)) return LogCanReadError(typeof(T).Name + "[]");
        ReadBytes(MemoryMarshal.AsBytes(buffer.AsSpan()));
        return true;
    }

    private bool ReadEach<TSaved, T>(SaveValueType type, T[]? buffer, Func<TSaved, T> convert, string? name = null) where TSaved : unmanaged
    {
        if (buffer is null) return LogNullBufferError();
        if (!ReadAssertTypeInfo(type, buffer.Length)) return false;
        if (!CanRead((long)Unsafe.SizeOf<TSaved>() * buffer.Length)) return LogCanReadError((name ?? typeof(T).Name) + "[]");
        for (var i = 0; i < buffer.Length; i++) buffer[i] = convert(ReadPayload<TSaved>());
        return true;
    }

    private bool ReadChars(Span<char> buffer) =>
        ReadAssertTypeInfo(SaveValueType.Char, buffer.Length) && CanReadOrLog(buffer.Length, "Char[]") && ReadText(buffer);

    private T ReadPayload<T>() where T : unmanaged
    {
        T value = default;
        ReadBytes(MemoryMarshal.AsBytes(new Span<T>(ref value)));
        return value;
    }

    private decimal ReadDecimalPayload()
    {
        Span<int> words = stackalloc int[4];
        ReadBytes(MemoryMarshal.AsBytes(words));
        var scale = (words[3] >> 16) & 0xFF;
        if ((words[3] & 0x7F00FFFF) == 0 && scale <= 28) return new decimal(words);
        LogCanReadError(nameof(Decimal));
        return 0m;
    }

    private Color ReadColorHDRPayload()
    {
        var flags = ReadPayload<byte>();
        Vector4 color = default;
        for (var i = 0; i < 4; i++)
        {
            var isFloat = (flags & (1 << i)) != 0;
            if (!CanReadOrLog(isFloat ? sizeof(float) : 1, nameof(Color))) return default;
            color[i] = isFloat ? ReadPayload<float>() : (float)(ReadPayload<byte>() / 255.0);
        }

        return color;
    }

    // The length is checked first, so that a damaged one neither wastes memory nor reads into the next object's state.
    private string? ReadStringPayload()
    {
        uint length = 0;
        for (var shift = 0; ; shift += 7)
        {
            if (shift > 28 || !CanRead(1)) return LogMissingText();
            var group = ReadPayload<byte>();
            length |= (uint)(group & 0x7F) << shift;
            if ((group & 0x80) == 0) break;
        }

        if (length == 0) return "";
        if (length > int.MaxValue || !CanRead(length)) return LogMissingText();
        var bytes = ArrayPool<byte>.Shared.Rent((int)length);
        ReadBytes(bytes.AsSpan(0, (int)length));
        var text = Encoding.UTF8.GetString(bytes, 0, (int)length);
        ArrayPool<byte>.Shared.Return(bytes);
        return text;

        string? LogMissingText()
        {
            LogCanReadError(nameof(String));
            return null;
        }
    }

    /// <summary>
    /// Decodes the given number of characters one by one, because the number of characters doesn't determine the number of bytes.
    /// </summary>
    private bool ReadText(Span<char> text)
    {
        Span<byte> encoded = stackalloc byte[4];
        for (var filled = 0; filled < text.Length;)
        {
            var length = 0;
            var status = OperationStatus.NeedMoreData;
            Rune rune = default;
            while (status == OperationStatus.NeedMoreData && length < encoded.Length)
            {
                if (!CanRead(1)) return LogCanReadError(nameof(Char));
                encoded[length++] = ReadPayload<byte>();
                status = Rune.DecodeFromUtf8(encoded[..length], out rune, out _);
            }

            if (!rune.TryEncodeToUtf16(text[filled..], out var written)) return LogCanReadError(nameof(Char));
            filled += written;
        }

        return true;
    }

    private bool CanReadOrLog(long byteCount, string name) => CanRead(byteCount) || LogCanReadError(name);

    protected bool LogNullBufferError()
    {
        LogError("Buffer can not be null");
        return false;
    }

    protected bool LogCanReadError(string name)
    {
        LogError("Can not read size of {0}", name);
        return false;
    }

    protected virtual void LogError(string format, params object[] args) =>
        EngineLog.Error($"[{GetType().Name}] {string.Format(CultureInfo.InvariantCulture, format, args)}", Context);
}
