/*
 * Buffers a whole file in a MemoryStream, so that subclasses supply only the transfer in ReadAll
 * and WriteAll. In Write mode an empty buffer exists from the start; in Read mode the Buffer
 * property loads the content on first use. The stream members delegate to that buffer, and Dispose
 * passes the collected bytes to WriteAll.
 */
using System;
using System.IO;

namespace QuenbyCore.Platforms;

/// <summary>A file in a platform's own storage. Its content is kept in memory and written when the stream is closed.</summary>
public abstract class PlatformFileStream(string path, FileAccess fileAccess) : Stream
{
    private MemoryStream? memoryStream = fileAccess == FileAccess.Write ? new MemoryStream() : null;

    protected string Path { get; } = path;

    public override bool CanRead => Buffer.CanRead;
    public override bool CanSeek => Buffer.CanSeek;
    public override bool CanWrite => Buffer.CanWrite;
    public override long Length => Buffer.Length;

    public override long Position
    {
        get => Buffer.Position;
        set => Buffer.Position = value;
    }

    /// <summary>
    /// The loaded buffer isn't writable, so Write and SetLength throw NotSupportedException in Read
    /// mode.
    /// </summary>
    private MemoryStream Buffer => memoryStream ??= new MemoryStream(ReadAll(), writable: false);

    public override void Flush() => Buffer.Flush();
    public override int Read(byte[] buffer, int offset, int count) => Buffer.Read(buffer, offset, count);
    public override long Seek(long offset, SeekOrigin origin) => Buffer.Seek(offset, origin);
    public override void SetLength(long value) => Buffer.SetLength(value);
    public override void Write(byte[] buffer, int offset, int count) => Buffer.Write(buffer, offset, count);

    /// <summary>Called on the first read access.</summary>
    protected abstract byte[] ReadAll();

    protected abstract void WriteAll(byte[] bytes);

    protected override void Dispose(bool disposing)
    {
        var written = memoryStream;
        // Cleared before writing, so that a repeated Dispose finds null and doesn't write again,
        // even if WriteAll threw.
        memoryStream = null;
        try
        {
            // A write stream that received no data still calls WriteAll, with an empty array.
            if (disposing && written is not null && fileAccess == FileAccess.Write) WriteAll(written.ToArray());
        }
        finally
        {
            written?.Dispose();
            base.Dispose(disposing);
        }
    }

    protected static void Require(FileAccess fileAccess)
    {
        if (fileAccess is not (FileAccess.Read or FileAccess.Write))
            throw new NotSupportedException("This stream does not support ReadWrite");
    }
}
