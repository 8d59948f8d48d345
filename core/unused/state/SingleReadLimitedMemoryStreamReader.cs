using Engine;

namespace QuenbyCore.State;

/// <summary>Reads the state of one object, and logs an error on disposal if part of the state hasn't been read.</summary>
public sealed class SingleReadLimitedMemoryStreamReader(LimitedMemoryStreamReader limitedReader)
    : LimitedMemoryStreamReader(limitedReader.BaseStream, limitedReader.Limit)
{
    public LimitedMemoryStreamReader LimitedReader { get; } = limitedReader;

    public override void Dispose()
    {
        if (!Limit.IsAtStateEnd(Position)) EngineLog.Error("Did not read the entire state.");
        base.Dispose();
    }
}
