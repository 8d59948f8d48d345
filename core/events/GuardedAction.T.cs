using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A <see cref="GuardedAction"/> with one argument.</summary>
public sealed class GuardedAction<T> : SafeEvent<Action<T>, T>
{
    /// <summary>Calls every handler. From inside a handler the call waits for the running pass to end.</summary>
    public void Invoke(T parameter) => Raise(parameter);

    private protected override void Call(Action<T> handler, in T arguments) => handler.CallEach(arguments);
}
