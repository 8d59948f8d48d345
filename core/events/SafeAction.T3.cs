using System;
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.Utility;

/// <summary>An event with three arguments.</summary>
public sealed class SafeAction<T1, T2, T3> : SafeEvent<Action<T1, T2, T3>, (T1 First, T2 Second, T3 Third)>
{
    [return: NotNullIfNotNull(nameof(action))]
    public static SafeAction<T1, T2, T3>? operator +(SafeAction<T1, T2, T3>? action, Action<T1, T2, T3>? handler) => With(action, handler);

    [return: NotNullIfNotNull(nameof(action))]
    public static SafeAction<T1, T2, T3>? operator -(SafeAction<T1, T2, T3>? action, Action<T1, T2, T3>? handler) =>
        Without(action, handler);

    /// <summary>Calls all handlers. If a handler calls this method again, the new call runs after the current one.</summary>
    public void Invoke(T1 firstParameter, T2 secondParameter, T3 thirdParameter) =>
        Raise((firstParameter, secondParameter, thirdParameter));

    private protected override void Call(Action<T1, T2, T3> handler, in (T1 First, T2 Second, T3 Third) arguments) =>
        handler(arguments.First, arguments.Second, arguments.Third);
}
