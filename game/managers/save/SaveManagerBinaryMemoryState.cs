/// <summary>What happens to the stored form of that state.</summary>
public enum SaveManagerBinaryMemoryState
{
    Initializing = 0,
    Ready = 1,
    Write = 2,
    Read = 3,
    Error = 4,
}
