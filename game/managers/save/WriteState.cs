/// <summary>How far the writing of a save has got.</summary>
public enum WriteState
{
    None = 0,
    IsWriting = 1,
    WriteComplete = 2,
    WriteStopped = 3,
}
