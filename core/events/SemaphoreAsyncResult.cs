using System;
using System.Threading;
using Engine;
using QuenbyCore.LegacyManagers;

namespace QuenbyCore.Async;

/// <summary>Reports when an action has run on the main thread.</summary>
public sealed class SemaphoreAsyncResult : AsyncResult
{
    private readonly ManualResetEvent resetEvent = new(false);
    private volatile bool isCompleted;

    public override bool IsCompleted => isCompleted;

    /// <summary>
    /// Runs the action on the main thread: immediately if called there outside a physics step, otherwise in the next frame.
    /// </summary>
    public static SemaphoreAsyncResult RunMainThread(Action action)
    {
        var result = new SemaphoreAsyncResult();
        ThreadManager.ExecuteInMainThread(() =>
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error);
            }

            result.Complete();
        });
        return result;
    }

    public override bool WaitOne() => isCompleted || resetEvent.WaitOne();
    public override bool WaitOne(int millisecondsTimeout) => isCompleted || resetEvent.WaitOne(millisecondsTimeout);
    public override bool WaitOne(TimeSpan timeout) => isCompleted || resetEvent.WaitOne(timeout);
    public override bool WaitOne(int millisecondsTimeout, bool exitContext) =>
        isCompleted || resetEvent.WaitOne(millisecondsTimeout, exitContext);
    public override bool WaitOne(TimeSpan timeout, bool exitContext) => isCompleted || resetEvent.WaitOne(timeout, exitContext);

    /// <summary>Marks the operation as complete and releases waiting threads. Returns false if it was already complete.</summary>
    public bool Complete()
    {
        if (isCompleted) return false;
        isCompleted = true;
        resetEvent.Set();
        return true;
    }
}
