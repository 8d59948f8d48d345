namespace QuenbyCore.State;

/// <summary>The bounds of the block being read, shared by a reader and whoever moves it from block to block.</summary>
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
