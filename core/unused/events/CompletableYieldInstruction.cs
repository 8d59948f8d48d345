using Engine;

namespace QuenbyCore.Async;

/// <summary>Lets a coroutine wait for an operation.</summary>
public sealed class CompletableYieldInstruction(ICompletable completable) : Wait
{
    public override bool IsOver => completable.IsCompleted;
}
