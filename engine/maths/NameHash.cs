using System;
using System.Collections.Concurrent;
using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>
/// Computes the 32-bit hashes of animator and shader names. Saves contain these hashes, so the algorithm must never change.
/// </summary>
public static class NameHash
{
    private static readonly ConcurrentDictionary<int, string> Names = new();

    /// <summary>Returns the CRC-32 of the name's UTF-8 bytes, or 0 for an empty name.</summary>
    public static int Of(ReadOnlySpan<char> name)
    {
        Span<byte> bytes = stackalloc byte[256];
        if (Encoding.UTF8.GetMaxByteCount(name.Length) > bytes.Length) bytes = new byte[Encoding.UTF8.GetByteCount(name)];
        var hash = (int)Crc32.Compute(bytes[..Encoding.UTF8.GetBytes(name, bytes)]);
        if (!Names.ContainsKey(hash)) Names.TryAdd(hash, name.ToString());
        return hash;
    }

    /// <summary>Returns the name of a hash, for log messages, or the number if the name hasn't been hashed since the start.</summary>
    public static string NameOf(int hash) =>
        Names.TryGetValue(hash, out var name) ? name : string.Create(CultureInfo.InvariantCulture, $"#{hash}");
}
