/*
 * Reads saved values from memory, supplied as a stream, a byte array or Base64 text.
 */
using System;
using System.IO;

namespace QuenbyCore.State;

public class MemoryStreamStateReader(MemoryStream memoryStream) : BinaryStateReader(memoryStream)
{
    public MemoryStreamStateReader() : this(new MemoryStream())
    {
    }

    public MemoryStreamStateReader(byte[] bytes) : this(FromByteArray(bytes))
    {
    }

    /// <summary>
    /// Copies the array, so later changes by the caller do not reach the reader.
    /// </summary>
    public static MemoryStream FromByteArray(byte[] bytes) => new([.. bytes]);

    public static MemoryStreamStateReader FromBase64String(string text) => new(Convert.FromBase64String(text));
}
