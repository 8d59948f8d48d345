namespace QuenbyCore.State;

/// <summary>
/// The position and length of the object state that is being read. The reader shares this object with the code that selects the next state
/// to read.
/// </summary>
public sealed class ReferenceStateLimit
{
    public long Index { get; set; }
    public long Count { get; set; }

    public void Read(StateLimit limit)
    {
        Index = limit.index;
        Count = limit.count;
    }

    public bool IsAtStateEnd(long position) => position == Index + Count;
}
