using System;

namespace QuenbyCore.State;

/// <summary>
/// Reads and writes the byte of flags with which most saved records start. Also reads and writes fractions, for which two flags are enough
/// if the value is exactly 0 or 1.
/// </summary>
public static class FlagExtensions
{
    /// <summary>Writes up to eight booleans as one byte, the first as the lowest bit.</summary>
    public static void WriteFlags(this IWriter writer, params ReadOnlySpan<bool> flags)
    {
        if (flags.Length > BooleanPacker.BITS_IN_BYTE)
            throw new ArgumentException($"At most eight flags fit into a byte, but got {flags.Length}.", nameof(flags));
        byte bits = 0;
        for (var i = 0; i < flags.Length; i++)
            if (flags[i]) bits |= (byte)(1 << i);
        writer.Write(bits);
    }

    public static SavedFlags ReadFlags(this IReader reader) => new(reader.ReadByte());

    /// <summary>Returns whether the value is 0 or 1. Such a value can be saved as two flags instead of a float.</summary>
    public static bool IsEnd(this float value) => value is 0f or 1f;

    /// <summary>Writes the value as a float unless it is 0 or 1. For these two values, the flags saved before it are sufficient.</summary>
    public static void WriteUnlessEnd(this IWriter writer, float value)
    {
        if (!value.IsEnd()) writer.Write(value);
    }

    /// <summary>
    /// Reads a value written by <see cref="WriteUnlessEnd"/>. The parameters are the two flags saved for this value: if it is 0 or 1, they
    /// define it, and nothing is read.
    /// </summary>
    public static float ReadUnlessEnd(this IReader reader, bool isEnd, bool isNotZero) =>
        !isEnd ? reader.ReadSingle() : isNotZero ? 1f : 0f;
}
