/// <summary>Current operation on the save on disk.</summary>
public enum SaveManagerDiskState
{
    Initializing = 0,
    Ready = 1,
    Write = 2,
    ReadInitial = 3,
    Read = 4,
    Error = 5,
}
