using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>
/// A <see cref="SafeAction"/> for essential events: an exception in one handler is logged, and the others are still called.
/// </summary>
public sealed class GuardedAction : SafeEvent<Action, ValueTuple>
{
    // Each failing handler is logged only once, because some events are raised in every frame.
    private readonly HashSet<(object? Owner, string? Place)> told = [];

    /// <summary>Calls all handlers. If a handler calls this method again, the new call runs after the current one.</summary>
    public void Invoke() => Raise(default);

    private protected override void Call(Action handler, in ValueTuple arguments)
    {
        try
        {
            handler();
        }
        catch (Exception error)
        {
            if (told.Add((handler.Target, error.StackTrace))) EngineLog.Exception(error, handler.Target);
        }
    }
}
