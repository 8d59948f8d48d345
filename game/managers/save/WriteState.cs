/// <summary>
/// Tells whether a write is absent, running, complete or stopped.
/// </summary>
public enum WriteState
{
    None = 0,
    IsWriting = 1,
    WriteComplete = 2,
    WriteStopped = 3,
}
