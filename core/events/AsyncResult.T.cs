using System.Threading;

namespace QuenbyCore.Async;

/// <summary>An operation under way that will have a value.</summary>
public abstract class AsyncResult<T> : WaitHandle, ICompletable
{
    /// <summary>Waits without limit; true once complete.</summary>
    public abstract override bool WaitOne();

    /// <summary>Waits at most so long; false when the time ran out.</summary>
    public abstract override bool WaitOne(int millisecondsTimeout);

    public abstract bool IsCompleted { get; }

    /// <summary>The value; the type's default until complete.</summary>
    public abstract T? Result { get; }
}
