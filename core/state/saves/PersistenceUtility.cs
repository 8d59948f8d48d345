using System;
using System.IO;
using Engine;

namespace QuenbyCore.Persistence;

public static class PersistenceUtility
{
    /// <summary>Copies what lies between the source's position and its end.</summary>
    public static void CopyStream(Stream source, Stream destination) => source.CopyTo(destination);

    /// <summary>The checksum that save files end with.</summary>
    public static class CRC32
    {
        public static uint GetCheckSum(byte[] bytes) => Crc32.Compute(bytes);

        /// <summary>Of so many bytes from the stream's position on, or as many as there are.</summary>
        public static uint GetCheckSum(Stream stream, int count)
        {
            var bytes = new byte[count];
            return Crc32.Compute(bytes.AsSpan(0, stream.ReadAtLeast(bytes, count, throwOnEndOfStream: false)));
        }
    }
}
