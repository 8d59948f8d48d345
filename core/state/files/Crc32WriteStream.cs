using System;
using System.IO;
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>Forwards all written bytes and calculates their checksum.</summary>
public sealed class Crc32WriteStream(Stream baseStream) : Stream
{
    public uint Value { get; private set; }

    public override bool CanRead => false;
    public override bool CanSeek => false;
    public override bool CanWrite => true;
    public override long Length => baseStream.Length;

    public override long Position
    {
        get => baseStream.Position;
        set => throw NoSeeking();
    }

    public override void Write(byte[] buffer, int offset, int count) => Write(buffer.AsSpan(offset, count));

    public override void Write(ReadOnlySpan<byte> buffer)
    {
        baseStream.Write(buffer);
        Value = Crc32.Append(Value, buffer);
    }

    public override void Flush() => baseStream.Flush();
    public override int Read(byte[] buffer, int offset, int count) =>
        throw new NotSupportedException("The stream does not support reading.");
    public override long Seek(long offset, SeekOrigin origin) => throw NoSeeking();
    public override void SetLength(long value) => throw NoSeeking();

    protected override void Dispose(bool disposing)
    {
        if (disposing) baseStream.Dispose();
        base.Dispose(disposing);
    }

    private static NotSupportedException NoSeeking() => new("The stream does not support seeking.");
}
