using System;
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.Utility;

/// <summary>An event with two arguments.</summary>
public sealed class SafeAction<T1, T2> : SafeEvent<Action<T1, T2>, (T1 First, T2 Second)>
{
    [return: NotNullIfNotNull(nameof(action))]
    public static SafeAction<T1, T2>? operator +(SafeAction<T1, T2>? action, Action<T1, T2>? handler) => With(action, handler);

    [return: NotNullIfNotNull(nameof(action))]
    public static SafeAction<T1, T2>? operator -(SafeAction<T1, T2>? action, Action<T1, T2>? handler) => Without(action, handler);

    /// <summary>Calls all handlers. If a handler calls this method again, the new call runs after the current one.</summary>
    public void Invoke(T1 firstParameter, T2 secondParameter) => Raise((firstParameter, secondParameter));

    private protected override void Call(Action<T1, T2> handler, in (T1 First, T2 Second) arguments) =>
        handler(arguments.First, arguments.Second);
}
