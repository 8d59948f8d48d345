using Engine;

namespace QuenbyCore.State;

/// <summary>Accesses bits and bit fields of the flag byte at the start of most saved records. Position 0 is the lowest bit.</summary>
public static class BooleanPacker
{
    public const int BITS_IN_BYTE = 8;

    /// <summary>Returns the byte with the bit at a position (0 to 7) set or cleared. Position 8 is accepted, but changes nothing.</summary>
    public static byte Set(byte pack, int position, bool value)
    {
        if (!IsPosition(position, "Attempted to set position {0}")) return 0;
        var bit = 1 << position;
        return (byte)(value ? pack | bit : pack & ~bit);
    }

    public static bool Get(byte pack, int position) =>
        IsPosition(position, "Attempted to get position {0}") && (pack & (1 << position)) != 0;

    /// <summary>Stores a number in some bits of a byte and returns the changed byte. These bits must still be 0.</summary>
    public static byte Set(byte pack, int position, int count, byte value)
    {
        if (!IsField(position, count, "Attempted to set position {0}")) return 0;
        if (value >= 1 << count)
        {
            EngineLog.Error($"Value {value} is too large to fit in {count} bits.");
            return 0;
        }

        return (byte)(pack | (value << position));
    }

    public static byte Get(byte pack, int position, int count) =>
        IsField(position, count, "Attempted to get position {0}") ? (byte)((pack >> position) & (0xFF >> (BITS_IN_BYTE - count))) : (byte)0;

    private static bool IsField(int position, int count, string message)
    {
        if (count <= 0)
        {
            EngineLog.Error("Count must be larger than zero.");
            return false;
        }

        return IsPosition(position, message) && IsPosition(position + count, message);
    }

    private static bool IsPosition(int position, string message)
    {
        if (position is >= 0 and <= BITS_IN_BYTE) return true;
        EngineLog.Error(string.Format(System.Globalization.CultureInfo.InvariantCulture, message, position));
        return false;
    }
}
