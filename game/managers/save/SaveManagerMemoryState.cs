/// <summary>Current operation on the game state in memory.</summary>
public enum SaveManagerMemoryState
{
    Initializing = 0,
    Ready = 1,
    Save = 2,
    Load = 3,
    Read = 4,
    Write = 5,
    Error = 6,
}
