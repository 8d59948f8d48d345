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

    /// <summary>
    /// Determines the types of the next values without moving forward. Returns their number, which is at most the length of the span. An
    /// array is always the last one. Only for streams that support seeking.
    /// </summary>
    public int PeekTypes(Span<SaveValueType> types)
    {
        var start = BaseStream.Position;
        var found = 0;
        while (found < types.Length && CanReadTypeInfo)
        {
            ReadTypeInfo(out var type, out var count);
            types[found++] = type;
            if (count != 1 || ReadByValueType(type) is null) break;
        }

        BaseStream.Position = start;
        return found;
    }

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
