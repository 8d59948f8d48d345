/// <summary>Current operation on the serialized game state in memory.</summary>
public enum SaveManagerBinaryMemoryState
{
    Initializing = 0,
    Ready = 1,
    Write = 2,
    Read = 3,
    Error = 4,
}
