namespace QuenbyCore.Async;

public static class AsyncResultExtensions
{
    /// <summary>
    /// Blocks until the result is available. Deadlocks if the main thread waits for an operation that needs the main thread.
    /// </summary>
    public static T? WaitResult<T>(this AsyncResult<T> result)
    {
        result.WaitOne();
        return result.Result;
    }
}
