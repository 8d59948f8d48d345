using System.Threading;

namespace QuenbyCore.Async;

/// <summary>An asynchronous operation that returns a value.</summary>
public abstract class AsyncResult<T> : WaitHandle, ICompletable
{
    /// <summary>Blocks until the operation is complete. Always returns true.</summary>
    public abstract override bool WaitOne();

    /// <summary>Blocks for at most the given time. Returns false if the operation isn't complete by then.</summary>
    public abstract override bool WaitOne(int millisecondsTimeout);

    public abstract bool IsCompleted { get; }

    /// <summary>The type's default value until the operation is complete.</summary>
    public abstract T? Result { get; }
}
