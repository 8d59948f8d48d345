using Engine;

namespace QuenbyCore.Async;

/// <summary>Lets a routine wait until something is complete.</summary>
public sealed class CompletableYieldInstruction(ICompletable completable) : Wait
{
    public override bool IsOver => completable.IsCompleted;
}
