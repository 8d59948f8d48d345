using System.IO;

namespace QuenbyCore.State;

/// <summary>Reads one block of a chunk and never what lies behind it.</summary>
public class LimitedMemoryStreamReader(Stream stream, ReferenceStateLimit limit) : BinaryStateReader(stream)
{
    public ReferenceStateLimit Limit { get; set; } = limit;

    public override bool CanRead(long byteCount) => base.CanRead(byteCount) && Position + byteCount <= Limit.Index + Limit.Count;
}
