using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>
/// A <see cref="SafeAction"/> for events on which the whole game hangs: a handler that fails is logged, and the others are still called.
/// </summary>
public sealed class GuardedAction : SafeEvent<Action, ValueTuple>
{
    // Some are raised in every frame: whoever fails each time says so once.
    private readonly HashSet<(object? Owner, string? Place)> told = [];

    /// <summary>Calls every handler. From inside a handler the call waits for the running pass to end.</summary>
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
