using System.Collections.Generic;
using System.Threading;

namespace Engine;

/// <summary>Brings continuations of awaits back to the main thread, in the frame's second phase.</summary>
public sealed class MainThread : SynchronizationContext
{
    private static readonly MainThread Context = new();
    private static int threadId;
    private readonly List<(SendOrPostCallback Callback, object? State)> posted = [];
    private readonly List<(SendOrPostCallback Callback, object? State)> running = [];

    private MainThread()
    {
    }

    public static bool IsCurrent => System.Environment.CurrentManagedThreadId == threadId;

    public override void Post(SendOrPostCallback callback, object? state)
    {
        lock (posted) posted.Add((callback, state));
    }

    internal static void Enter()
    {
        threadId = System.Environment.CurrentManagedThreadId;
        SetSynchronizationContext(Context);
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
            catch (System.Exception error)
            {
                EngineLog.Exception(error);
            }
        }

        running.Clear();
    }
}
