using System;
using System.IO;
using Engine;

namespace QuenbyCore.Persistence;

public static class PersistenceUtility
{
    public static void CopyStream(Stream source, Stream destination) => source.CopyTo(destination);

    /// <summary>Calculates the checksum at the end of save files.</summary>
    public static class CRC32
    {
        public static uint GetCheckSum(byte[] bytes) => Crc32.Compute(bytes);

        /// <summary>Returns the checksum of the given number of bytes from the stream's position on, or of fewer at its end.</summary>
        public static uint GetCheckSum(Stream stream, int count)
        {
            var bytes = new byte[count];
            return Crc32.Compute(bytes.AsSpan(0, stream.ReadAtLeast(bytes, count, throwOnEndOfStream: false)));
        }
    }
}
