namespace QuenbyCore.Async;

public static class AsyncResultExtensions
{
    /// <summary>Blocks until the result is available. Deadlocks on the main thread if the operation needs that thread.</summary>
    public static T? WaitResult<T>(this AsyncResult<T> result)
    {
        result.WaitOne();
        return result.Result;
    }
}
