/*
 * Puts Deflate compression between the callers and the storage of PreferencesSaveData. Saving
 * compresses the stream before the base class gets it, and loading inflates what the base class
 * returns. VerifyData checks a compressed stream against its source by inflating it again.
 */
using System;
using System.IO;
using System.IO.Compression;
using QuenbyCore.Async;

namespace QuenbyCore.Persistence;

/// <summary>Stores save games compressed, for devices with little storage space.</summary>
public sealed class PreferencesCompressedSaveData(string gameName, int version) : PreferencesSaveData(gameName, version)
{
    public override AsyncResult<bool> SaveOverwriteAsync(SaveDataHeader header, MemoryStream stream)
    {
        var compressed = new MemoryStream(stream.Capacity / 2);
        // The last compressed bytes are written when the DeflateStream is disposed, so this must
        // happen before compressed is passed on. Copying starts at the current position of stream.
        using (var deflate = new DeflateStream(compressed, CompressionLevel.Fastest, leaveOpen: true)) stream.CopyTo(deflate);
        return base.SaveOverwriteAsync(header, compressed);
    }

    protected override MemoryStream? Load(string identifier)
    {
        using var compressed = base.Load(identifier);
        if (compressed is null) return null;
        try
        {
            return Inflate(compressed);
        }
        catch (InvalidDataException error)
        {
            LogLoadError(error);
            return null;
        }
    }

    public static bool VerifyData(MemoryStream compressed, MemoryStream uncompressed)
    {
        compressed.Position = uncompressed.Position = 0;
        using var inflated = Inflate(compressed);
        // Leaves both streams at position 0; ToArray ignores and keeps the position.
        compressed.Position = 0;
        return inflated.ToArray().AsSpan().SequenceEqual(uncompressed.ToArray());
    }

    private static MemoryStream Inflate(MemoryStream compressed)
    {
        // Twice the capacity is just a starting size; the stream grows if needed.
        var game = new MemoryStream(compressed.Capacity * 2);
        using (var deflate = new DeflateStream(compressed, CompressionMode.Decompress, leaveOpen: true)) deflate.CopyTo(game);
        game.Position = 0;
        return game;
    }
}
