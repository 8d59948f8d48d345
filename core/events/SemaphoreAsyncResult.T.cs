using System;
using System.Threading;
using Engine;
using QuenbyCore.LegacyManagers;

namespace QuenbyCore.Async;

/// <summary>The result of work that runs on a worker thread or on the main thread.</summary>
public sealed class SemaphoreAsyncResult<T> : AsyncResult<T>
{
    private readonly ManualResetEvent resetEvent = new(false);
    private T? result;
    private volatile bool isCompleted;

    public override bool IsCompleted => isCompleted;
    public override T? Result => isCompleted ? result : default;

    /// <summary>Runs the work on a thread-pool thread.</summary>
    public static SemaphoreAsyncResult<T> Run(Func<T?> work) => Start(work, ThreadManager.ExecuteInWorkThread);

    /// <summary>
    /// Runs the work on the main thread: immediately if called there outside a physics step, otherwise in the next frame.
    /// </summary>
    public static SemaphoreAsyncResult<T> RunMainThread(Func<T?> work) =>
        Start(work, static step => ThreadManager.ExecuteInMainThread(step));

    public override bool WaitOne() => isCompleted || resetEvent.WaitOne();
    public override bool WaitOne(int millisecondsTimeout) => isCompleted || resetEvent.WaitOne(millisecondsTimeout);

    /// <summary>Sets the result and releases waiting threads. Returns false if it was already set.</summary>
    public bool Complete(T? value)
    {
        if (isCompleted) return false;
        // The result is stored before the completion flag and the signal are set, so that a thread that notices either of them can already
        // read the result.
        result = value;
        isCompleted = true;
        resetEvent.Set();
        return true;
    }

    private static SemaphoreAsyncResult<T> Start(Func<T?> work, Action<Action> handOver)
    {
        var result = new SemaphoreAsyncResult<T>();
        handOver(() => result.Complete(GetSafely(work)));
        return result;
    }

    private static T? GetSafely(Func<T?> work)
    {
        try
        {
            return work();
        }
        catch (Exception error)
        {
            EngineLog.Exception(error);
            return default;
        }
    }
}
