using System;
using System.Collections.Concurrent;
using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>One fixed 32-bit hash of a name, for animator and shader names. Saves hold it, so it never changes.</summary>
public static class NameHash
{
    private static readonly ConcurrentDictionary<int, string> Names = new();

    /// <summary>The CRC-32 of the name's UTF-8 bytes; 0 for the empty name.</summary>
    public static int Of(ReadOnlySpan<char> name)
    {
        Span<byte> bytes = stackalloc byte[256];
        if (Encoding.UTF8.GetMaxByteCount(name.Length) > bytes.Length) bytes = new byte[Encoding.UTF8.GetByteCount(name)];
        var hash = (int)Crc32.Compute(bytes[..Encoding.UTF8.GetBytes(name, bytes)]);
        if (!Names.ContainsKey(hash)) Names.TryAdd(hash, name.ToString());
        return hash;
    }

    /// <summary>The name that somebody has asked the hash of, for messages; a hash that only came out of a save stays a number.</summary>
    public static string NameOf(int hash) =>
        Names.TryGetValue(hash, out var name) ? name : string.Create(CultureInfo.InvariantCulture, $"#{hash}");
}
