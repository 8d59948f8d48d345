using System;
using System.IO;

namespace QuenbyCore.State;

/// <summary>Reads saved values from a stream.</summary>
public class BinaryStateReader(Stream baseStream) : Reader, IDisposable
{
    private readonly bool seeks = baseStream.CanSeek;

    protected internal Stream BaseStream { get; } = baseStream;

    public override long Position => seeks ? BaseStream.Position : -1;

    public override bool CanRead(long byteCount) =>
        BaseStream.CanRead && (!seeks || BaseStream.Position + byteCount <= BaseStream.Length);

    protected override void ReadBytes(Span<byte> bytes)
    {
        // A memory stream returns all bytes in one read; other streams may return fewer than requested.
        var read = BaseStream.Read(bytes);
        if (read < bytes.Length) BaseStream.ReadExactly(bytes[read..]);
    }

    public virtual void Dispose()
    {
        BaseStream.Dispose();
        GC.SuppressFinalize(this);
    }
}
