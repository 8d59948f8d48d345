using Engine;

namespace QuenbyCore.State;

/// <summary>Reads one block and reports, when it is disposed, that something was left over.</summary>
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
