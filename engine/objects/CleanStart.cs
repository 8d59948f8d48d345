using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Resets the static state of all classes, so that each test and restart of the game begins cleanly.</summary>
public static class CleanStart
{
    private static readonly List<Action> Forget = [];

    /// <summary>Registers a reset function. Called in the static constructor of each class with static state.</summary>
    public static void Register(Action forget)
    {
        lock (Forget) Forget.Add(forget);
    }

    public static void Run()
    {
        // By index, because a reset function can initialize and register another class.
        lock (Forget)
            for (var i = 0; i < Forget.Count; i++) Forget[i]();
    }
}
