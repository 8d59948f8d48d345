namespace QuenbyCore.State;

/// <summary>
/// The position and length of the object state that is being read. Shared by a reader and the code that moves it from one state to the
/// next.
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
