using System;
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.Utility;

/// <summary>An event without arguments.</summary>
public sealed class SafeAction : SafeEvent<Action, ValueTuple>
{
    [return: NotNullIfNotNull(nameof(action))]
    public static SafeAction? operator +(SafeAction? action, Action? handler) => With(action, handler);

    [return: NotNullIfNotNull(nameof(action))]
    public static SafeAction? operator -(SafeAction? action, Action? handler) => Without(action, handler);

    /// <summary>Calls all handlers. If a handler raises the event again, this new call starts after the current one has finished.</summary>
    public void Invoke() => Raise(default);

    private protected override void Call(Action handler, in ValueTuple arguments) => handler();
}
