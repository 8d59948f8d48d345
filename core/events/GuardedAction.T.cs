using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A <see cref="GuardedAction"/> with one argument.</summary>
public sealed class GuardedAction<T> : SafeEvent<Action<T>, T>
{
    /// <summary>Calls all handlers. A call from a handler runs after the current one.</summary>
    public void Invoke(T parameter) => Raise(parameter);

    private protected override void Call(Action<T> handler, in T arguments) => handler.CallEach(arguments);
}
