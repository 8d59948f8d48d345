namespace QuenbyCore.Async;

/// <summary>A result that is complete from the start.</summary>
public sealed class InstantAsyncResult<T>(T? result) : AsyncResult<T>
{
    public override bool IsCompleted => true;
    public override T? Result { get; } = result;
    public override bool WaitOne() => true;
    public override bool WaitOne(int millisecondsTimeout) => true;
}
