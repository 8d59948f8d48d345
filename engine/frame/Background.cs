using System;
using System.Collections.Concurrent;

namespace Engine;

/// <summary>Hands finished background work to the main thread, in the frame's second phase.</summary>
internal static class Background
{
    private static readonly ConcurrentQueue<Action> Finished = new();

    static Background() => CleanStart.Register(Finished.Clear);

    /// <summary>Called from any thread: the action runs in the next frame's second phase.</summary>
    public static void Finish(Action action) => Finished.Enqueue(action);

    public static void Deliver()
    {
        // Only what waited when the phase began: what it adds comes in the next frame.
        for (var count = Finished.Count; count > 0 && Finished.TryDequeue(out var action); count--) Guard.Call(action);
    }
}
