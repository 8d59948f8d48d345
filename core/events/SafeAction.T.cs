using System;
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.Utility;

/// <summary>An event with one argument.</summary>
public sealed class SafeAction<T> : SafeEvent<Action<T>, T>
{
    [return: NotNullIfNotNull(nameof(action))]
    public static SafeAction<T>? operator +(SafeAction<T>? action, Action<T>? handler) => With(action, handler);

    [return: NotNullIfNotNull(nameof(action))]
    public static SafeAction<T>? operator -(SafeAction<T>? action, Action<T>? handler) => Without(action, handler);

    /// <summary>Calls all handlers. If a handler raises the event again, this new call starts after the current one has finished.</summary>
    public void Invoke(T parameter) => Raise(parameter);

    private protected override void Call(Action<T> handler, in T arguments) => handler(arguments);
}
