using System;
using System.Collections.Generic;
using System.Runtime.ExceptionServices;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Synchronization context that continues <c>await</c> statements on the main thread, near the start of each frame.</summary>
public sealed class MainThread : SynchronizationContext
{
    private static readonly MainThread Context = new();
    private static int threadId;
    private readonly List<(SendOrPostCallback Callback, object? State)> posted = [];
    private readonly List<(SendOrPostCallback Callback, object? State)> running = [];

    static MainThread()
    {
        CleanStart.Register(static () =>
        {
            lock (Context.posted) Context.posted.Clear();
        });
        // Logs exceptions of tasks that nothing awaits, because they would otherwise be lost.
        TaskScheduler.UnobservedTaskException += static (_, report) =>
        {
            report.SetObserved();
            EngineLog.Exception(report.Exception);
        };
        // Logs exceptions on worker threads instead of ending the program.
        ExceptionHandling.SetUnhandledExceptionHandler(static error =>
        {
            EngineLog.Exception(error);
            return !IsCurrent;
        });
    }

    private MainThread()
    {
    }

    public static bool IsCurrent => Environment.CurrentManagedThreadId == threadId;

    public override void Post(SendOrPostCallback callback, object? state)
    {
        lock (posted) posted.Add((callback, state));
    }

    public override void Send(SendOrPostCallback callback, object? state)
    {
        if (!IsCurrent) throw new NotSupportedException("A worker thread can't wait for the main thread. Use Post instead of Send.");
        callback(state);
    }

    // Returns the same instance instead of a copy, because an await can only continue directly, within the call that completes its task, if
    // the context hasn't changed.
    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Makes the calling thread the main thread, on which <c>await</c> statements continue.</summary>
    internal static void Enter()
    {
        threadId = Environment.CurrentManagedThreadId;
        SetSynchronizationContext(Context);
        ThreadPool.GetMinThreads(out var workers, out var completions);
        ThreadPool.SetMinThreads(Math.Max(workers, 4), Math.Max(completions, 4));
    }

    internal static void RunPosted() => Context.RunAll();

    private void RunAll()
    {
        if (posted.Count == 0) return;
        lock (posted)
        {
            running.AddRange(posted);
            posted.Clear();
        }

        foreach (var (callback, state) in running)
        {
            try
            {
                callback(state);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error);
            }
        }

        running.Clear();
    }
}
