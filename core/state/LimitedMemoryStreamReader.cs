using System.IO;

namespace QuenbyCore.State;

/// <summary>Reads the state of one object from a stream with many states, and never reads beyond the end of this state.</summary>
public class LimitedMemoryStreamReader(Stream stream, ReferenceStateLimit limit) : BinaryStateReader(stream)
{
    public ReferenceStateLimit Limit { get; set; } = limit;

    public override bool CanRead(long byteCount) => base.CanRead(byteCount) && Position + byteCount <= Limit.Index + Limit.Count;
}
