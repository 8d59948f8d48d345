using System;
using System.IO;

namespace QuenbyCore.State;

public class BinaryStateReader(Stream baseStream) : Reader, IDisposable
{
    private readonly bool seeks = baseStream.CanSeek;

    protected internal Stream BaseStream { get; } = baseStream;

    public override long Position => seeks ? BaseStream.Position : -1;

    public override bool CanRead(long byteCount) =>
        BaseStream.CanRead && (!seeks || BaseStream.Position + byteCount <= BaseStream.Length);

    protected override void ReadBytes(Span<byte> bytes)
    {
        // Streams other than memory streams may return fewer bytes than requested.
        var read = BaseStream.Read(bytes);
        if (read < bytes.Length) BaseStream.ReadExactly(bytes[read..]);
    }

    public virtual void Dispose()
    {
        BaseStream.Dispose();
        GC.SuppressFinalize(this);
    }
}
