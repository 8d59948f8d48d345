using System;

namespace QuenbyCore.State;

/// <summary>The flag byte that leads most saved records, and the fractions that need no more than two of its bits at either end.</summary>
public static class FlagExtensions
{
    /// <summary>Up to eight booleans in one byte, the first in its lowest bit.</summary>
    public static void WriteFlags(this IWriter writer, params ReadOnlySpan<bool> flags)
    {
        if (flags.Length > BooleanPacker.BITS_IN_BYTE) throw new ArgumentException("A byte holds eight flags.", nameof(flags));
        byte bits = 0;
        for (var i = 0; i < flags.Length; i++)
            if (flags[i]) bits |= (byte)(1 << i);
        writer.Write(bits);
    }

    public static SavedFlags ReadFlags(this IReader reader) => new(reader.ReadByte());

    /// <summary>Whether two flags are enough to save it.</summary>
    public static bool IsEnd(this float value) => value is 0f or 1f;

    /// <summary>Writes the value only when its flags cannot hold it.</summary>
    public static void WriteUnlessEnd(this IWriter writer, float value)
    {
        if (!value.IsEnd()) writer.Write(value);
    }

    /// <summary>Reads what <see cref="WriteUnlessEnd"/> wrote, with the two flags that were saved before.</summary>
    public static float ReadUnlessEnd(this IReader reader, bool isEnd, bool isNotZero) =>
        !isEnd ? reader.ReadSingle() : isNotZero ? 1f : 0f;
}
