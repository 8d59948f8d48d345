using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The one place that knows all static state, and can make everything forget it: each test
/// and each restart begins clean.</summary>
public static class CleanStart
{
    private static readonly List<Action> Forget = [];

    /// <summary>Called once by each class that keeps static state, from its static constructor.</summary>
    public static void Register(Action forget)
    {
        lock (Forget) Forget.Add(forget);
    }

    public static void Run()
    {
        // By index: what one forgets may wake a class that registers only now.
        lock (Forget)
            for (var i = 0; i < Forget.Count; i++) Forget[i]();
    }
}
