using System;
using Engine;

namespace QuenbyCore.State;

// Reads values whose type is known only from their tag. Used for skipping, tools and debugging output.
public abstract partial class Reader
{
    public Type? ReadType() => ReadAssertTypeInfo(SaveValueType.Type, 1) && CanRead(1) ? FindType(ReadStringPayload()) : null;

    /// <summary>Skips the given number of values, or as many as there are.</summary>
    public void SkipByValueType(SaveValueType type, int count)
    {
        if (type == SaveValueType.Bool)
        {
            var packed = new BooleanReader(this);
            for (var i = 0; i < count && (packed.ByteIndex != 0 || CanReadTypeInfo); i++) packed.Read();
            return;
        }

        // A type is stored as its name, so it can be skipped even if the type no longer exists.
        if (type == SaveValueType.Type) type = SaveValueType.String;
        Span<byte> skipped = stackalloc byte[64];
        var size = SizeOf(type);
        for (var i = 0; i < count; i++)
        {
            if (!CanRead(Math.Max(size, 1))) return;
            if (size > 0) ReadBytes(skipped[..size]);
            else if (ReadByValueType(type) is null) return;
        }
    }

    /// <summary>Reads one value with the type of its tag. Returns null for an unknown tag or at the end of the data.</summary>
    public object? ReadByValueType(SaveValueType type)
    {
        if (!Enum.IsDefined(type) || !CanRead(Math.Max(SizeOf(type), 1))) return null;
        return type switch
        {
            SaveValueType.Bool => ReadPayload<byte>() != 0,
            SaveValueType.Byte => ReadPayload<byte>(),
            SaveValueType.Char => ReadCharPayload(),
            SaveValueType.Decimal => ReadDecimalPayload(),
            SaveValueType.Double => ReadPayload<double>(),
            SaveValueType.Float => ReadPayload<float>(),
            SaveValueType.Int => ReadPayload<int>(),
            SaveValueType.Long => ReadPayload<long>(),
            SaveValueType.SByte => ReadPayload<sbyte>(),
            SaveValueType.Short => ReadPayload<short>(),
            SaveValueType.String => ReadStringPayload(),
            SaveValueType.UInt => ReadPayload<uint>(),
            SaveValueType.ULong => ReadPayload<ulong>(),
            SaveValueType.UShort => ReadPayload<ushort>(),
            SaveValueType.Vector2 => ReadPayload<Vector2>(),
            SaveValueType.Vector3 => ReadPayload<Vector3>(),
            SaveValueType.Vector4 => ReadPayload<Vector4>(),
            SaveValueType.Matrix => ReadPayload<Matrix4x4>(),
            SaveValueType.Color => ReadPayload<Color32>(),
            SaveValueType.ColorHDR => ReadColorHDRPayload(),
            SaveValueType.Quaternion => ReadPayload<Quaternion>(),
            SaveValueType.Rect => ReadPayload<Rect>(),
            _ => FindType(ReadStringPayload()),
        };
    }

    /// <summary>Reads the next value, which can be a single value or an array.</summary>
    public object? ReadObjectRaw(out SaveValueType type, out int count) =>
        ReadTypeInfo(out type, out count) ? ReadObjectRaw(type, count) : null;

    /// <summary>Reads the next value and returns the sizes of its tag and its payload in bytes.</summary>
    public object? ReadObjectRaw(out SaveValueType type, out int count, out long typeByteCount, out long valueByteCount)
    {
        var start = Position;
        typeByteCount = valueByteCount = 0;
        if (!ReadTypeInfo(out type, out count)) return null;
        typeByteCount = Position - start;
        var value = ReadObjectRaw(type, count);
        valueByteCount = Position - start - typeByteCount;
        return value;
    }

    /// <summary>Reads the given number of values whose tag has already been read. The result is a single value or an array.</summary>
    public object? ReadObjectRaw(SaveValueType type, int count) => count switch
    {
        <= 0 => null,
        1 => ReadObjectRaw(type),
        _ => ReadObjectArrayRaw(type, count),
    };

    public object? ReadObjectRaw(SaveValueType type) => ReadByValueType(type);

    /// <summary>Reads the given number of values as an array of the tag's type. Returns null if the data is too short.</summary>
    public object? ReadObjectArrayRaw(SaveValueType type, int count)
    {
        if (type == SaveValueType.ColorHDR || !Enum.IsDefined(type))
        {
            EngineLog.Error($"Unknown SaveValueType: {type}");
            return null;
        }

        var least = type == SaveValueType.Bool ? 6L * Bytes(count) : (long)Math.Max(SizeOf(type), 1) * count;
        if (!CanReadOrLog(least, $"{type}[]")) return null;
        if (type == SaveValueType.Bool)
        {
            var booleans = new bool[count];
            var packed = new BooleanReader(this);
            for (var i = 0; i < count; i++) booleans[i] = packed.Read();
            return booleans;
        }

        Array? values = null;
        for (var i = 0; i < count; i++)
        {
            if (ReadByValueType(type) is not { } value) return null;
            if (value is Color32 color) value = (Color)color;
            values ??= Array.CreateInstance(value is Type ? typeof(Type) : value.GetType(), count);
            values.SetValue(value, i);
        }

        return values;
    }

    private char ReadCharPayload()
    {
        Span<char> one = stackalloc char[1];
        return ReadText(one) ? one[0] : default;
    }

    /// <summary>Returns the size of one value in bytes, or 0 if the size varies.</summary>
    private static int SizeOf(SaveValueType type) => type switch
    {
        SaveValueType.Bool or SaveValueType.Byte or SaveValueType.SByte => 1,
        SaveValueType.Short or SaveValueType.UShort => 2,
        SaveValueType.Float or SaveValueType.Int or SaveValueType.UInt or SaveValueType.Color => 4,
        SaveValueType.Double or SaveValueType.Long or SaveValueType.ULong or SaveValueType.Vector2 => 8,
        SaveValueType.Vector3 => 12,
        SaveValueType.Decimal or SaveValueType.Vector4 or SaveValueType.Quaternion or SaveValueType.Rect => 16,
        SaveValueType.Matrix => MATRIX_SIZE * sizeof(float),
        _ => 0,
    };

    private static Type? FindType(string? fullName)
    {
        if (string.IsNullOrEmpty(fullName)) return null;
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            if (assembly.GetType(fullName, throwOnError: false) is { } type) return type;
        return null;
    }
}
