/*
 * Copies a version 1 save into a new stream chunk by chunk, changing only the table entries, which
 * grow from six bytes to eight, the size that SaveChunk.Read expects.
 */
using System.IO;
using QuenbyCore.Persistence;

public static partial class SaveUpgrader
{
    /// <summary>Converts the lengths of blocks from two bytes to four.</summary>
    private static SaveUpgradeResult WidenLimits(SaveDataHeader header, ref Stream stream)
    {
        // Disposing the reader also closes the old stream; the caller continues with the new one.
        using var reader = new BinaryReader(stream);
        var widened = new MemoryStream();
        var writer = new BinaryWriter(widened);
        var chunks = reader.ReadInt32();
        writer.Write(chunks);
        for (; chunks > 0; chunks--)
        {
            writer.Write(reader.ReadSByte());
            writer.Write(reader.ReadInt32());
            var limits = reader.ReadUInt16();
            writer.Write(limits);
            for (var isNumbered = true; limits > 0; limits--)
            {
                // Entries store an identifier only up to the first one that isn't negative: in a
                // table for -2, 5 and 6, the 6 is implied.
                if (isNumbered)
                {
                    var identifier = reader.ReadInt16();
                    writer.Write(identifier);
                    isNumbered = identifier < 0;
                }

                writer.Write(reader.ReadUInt32());
                writer.Write((uint)reader.ReadUInt16());
            }

            var length = reader.ReadUInt16();
            writer.Write(length);
            var data = new byte[length];
            stream.ReadExactly(data);
            writer.Write(data);
        }

        widened.Position = 0;
        stream = widened;
        return SaveUpgradeResult.Upgraded;
    }
}
