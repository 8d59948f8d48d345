namespace QuenbyCore.Async;

public static class AsyncResultExtensions
{
    /// <summary>Blocks until the result is complete. The main thread must not wait for what only it can do.</summary>
    public static T? WaitResult<T>(this AsyncResult<T> result)
    {
        result.WaitOne();
        return result.Result;
    }
}
