/*
 * Passes the bytes produced by the Writer base class to a stream, which it owns and closes on
 * disposal.
 */
using System;
using System.IO;

namespace QuenbyCore.State;

public class BinaryStateWriter(Stream baseStream) : Writer, IDisposable
{
    protected Stream BaseStream { get; } = baseStream;

    /// <summary>
    /// Returns -1 if the stream cannot seek.
    /// </summary>
    public override long Position => BaseStream.CanSeek ? BaseStream.Position : -1;

    protected override void WriteBytes(ReadOnlySpan<byte> bytes) => BaseStream.Write(bytes);

    public virtual void Dispose()
    {
        BaseStream.Dispose();
        GC.SuppressFinalize(this);
    }
}
