using System;
using System.Text;

namespace Engine;

/// <summary>One fixed 32-bit hash of a name, for animator and shader names. Saves hold it, so it never changes.</summary>
public static class NameHash
{
    /// <summary>The CRC-32 of the name's UTF-8 bytes; 0 for the empty name.</summary>
    public static int Of(ReadOnlySpan<char> name)
    {
        Span<byte> bytes = stackalloc byte[256];
        if (Encoding.UTF8.GetMaxByteCount(name.Length) > bytes.Length) bytes = new byte[Encoding.UTF8.GetByteCount(name)];
        return (int)Crc32.Compute(bytes[..Encoding.UTF8.GetBytes(name, bytes)]);
    }
}
