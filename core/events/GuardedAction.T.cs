using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A <see cref="GuardedAction"/> with one argument.</summary>
public sealed class GuardedAction<T> : SafeEvent<Action<T>, T>
{
    /// <summary>Calls all handlers. If a handler calls this method again, the new call is made after the current one has ended.</summary>
    public void Invoke(T parameter) => Raise(parameter);

    private protected override void Call(Action<T> handler, in T arguments) => handler.CallEach(arguments);
}
