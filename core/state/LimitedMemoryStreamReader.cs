using System.IO;

namespace QuenbyCore.State;

/// <summary>Reads one object's state from a stream with many, and never beyond its end.</summary>
public class LimitedMemoryStreamReader(Stream stream, ReferenceStateLimit limit) : BinaryStateReader(stream)
{
    public ReferenceStateLimit Limit { get; set; } = limit;

    public override bool CanRead(long byteCount) => base.CanRead(byteCount) && Position + byteCount <= Limit.Index + Limit.Count;
}
