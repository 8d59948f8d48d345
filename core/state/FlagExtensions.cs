using System;

namespace QuenbyCore.State;

/// <summary>
/// Reads and writes the flag byte at the start of most saved records, and fractions that are stored as two flags if they are 0 or 1.
/// </summary>
public static class FlagExtensions
{
    /// <summary>Writes up to eight booleans as one byte, the first as the lowest bit.</summary>
    public static void WriteFlags(this IWriter writer, params ReadOnlySpan<bool> flags)
    {
        if (flags.Length > BooleanPacker.BITS_IN_BYTE) throw new ArgumentException("A byte holds eight flags.", nameof(flags));
        byte bits = 0;
        for (var i = 0; i < flags.Length; i++)
            if (flags[i]) bits |= (byte)(1 << i);
        writer.Write(bits);
    }

    public static SavedFlags ReadFlags(this IReader reader) => new(reader.ReadByte());

    /// <summary>Returns whether the value is 0 or 1, so that two flags are enough to save it.</summary>
    public static bool IsEnd(this float value) => value is 0f or 1f;

    /// <summary>Writes the value unless it is 0 or 1, because two flags already store these values.</summary>
    public static void WriteUnlessEnd(this IWriter writer, float value)
    {
        if (!value.IsEnd()) writer.Write(value);
    }

    /// <summary>Reads a value written by <see cref="WriteUnlessEnd"/>, using the two flags that were saved before it.</summary>
    public static float ReadUnlessEnd(this IReader reader, bool isEnd, bool isNotZero) =>
        !isEnd ? reader.ReadSingle() : isNotZero ? 1f : 0f;
}
