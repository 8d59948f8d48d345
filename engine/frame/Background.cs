using System;
using System.Collections.Concurrent;

namespace Engine;

/// <summary>Runs the callbacks of finished background work on the main thread, near the start of each frame.</summary>
internal static class Background
{
    private static readonly ConcurrentQueue<Action> Finished = new();

    static Background() => CleanStart.Register(Finished.Clear);

    /// <summary>Queues an action for the main thread. It runs near the start of the next frame. Can be called on any thread.</summary>
    public static void Finish(Action action) => Finished.Enqueue(action);

    public static void Deliver()
    {
        // Actions queued meanwhile run in the next frame.
        for (var count = Finished.Count; count > 0 && Finished.TryDequeue(out var action); count--) Guard.Call(action);
    }
}
