using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.Utility;

/// <summary>
/// Base class of events whose handlers can subscribe, unsubscribe and raise the event again while it is being raised. Each handler is
/// called once; handlers of destroyed objects are removed instead of called.
/// </summary>
public abstract class SafeEvent<THandler, TArguments> where THandler : Delegate
{
    private HandlerList<THandler>? _subscribers;
    private List<SafeActionQueueItem>? _queue;

    private protected SafeEvent()
    {
    }

    private bool IsInvoking { get; set; }

    /// <summary>The number of handlers, including those of destroyed objects that haven't been removed yet.</summary>
    public int Count => _subscribers?.Count ?? 0;

    /// <summary>Returns a view of the handlers, which also shows later changes.</summary>
    public IReadOnlyList<THandler> GetSubscribers() => _subscribers ??= new HandlerList<THandler>();

    /// <summary>Adds a handler at the end of the list, or moves it there. If the event is being raised, this happens afterwards.</summary>
    public void Subscribe(THandler? handler)
    {
        if (handler is null) return;
        if (IsInvoking) Defer(new(SafeActionQueueType.Subscribe, handler, default!));
        else (_subscribers ??= new HandlerList<THandler>()).Add(handler);
    }

    /// <summary>Removes a handler. If the event is being raised, the handler is removed afterwards.</summary>
    public void Unsubscribe(THandler? handler)
    {
        if (handler is null) return;
        if (IsInvoking) Defer(new(SafeActionQueueType.Unsubscribe, handler, default!));
        else _subscribers?.Remove(handler);
    }

    /// <summary>
    /// Removes all handlers immediately. Operations that were queued while the event is being raised are still carried out.
    /// </summary>
    public void Clear() => _subscribers?.Clear();

    /// <summary>
    /// Removes the handlers of destroyed objects. Does nothing while the event is being raised, because each invocation removes them as
    /// well.
    /// </summary>
    public void Prune()
    {
        if (!IsInvoking) _subscribers?.Remove(null);
    }

    [Obsolete("Collect() is deprecated, please use Prune() instead.")]
    public void Collect() => Prune();

    /// <summary>Calls all handlers. If a handler raises the event again, this new call starts after the current one has finished.</summary>
    private protected void Raise(TArguments arguments)
    {
        if (IsInvoking) Defer(new(SafeActionQueueType.Invoke, null, arguments));
        else InvokeInternal(arguments);
    }

    private protected abstract void Call(THandler handler, in TArguments arguments);

    /// <summary>
    /// Implements the + operator of the derived events: adds a handler and returns the event. If the event is null, returns null.
    /// </summary>
    [return: NotNullIfNotNull(nameof(action))]
    private protected static TEvent? With<TEvent>(TEvent? action, THandler? handler) where TEvent : SafeEvent<THandler, TArguments>
    {
        action?.Subscribe(handler);
        return action;
    }

    [return: NotNullIfNotNull(nameof(action))]
    private protected static TEvent? Without<TEvent>(TEvent? action, THandler? handler) where TEvent : SafeEvent<THandler, TArguments>
    {
        action?.Unsubscribe(handler);
        return action;
    }

    private void InvokeInternal(in TArguments arguments)
    {
        if (_subscribers is not { Count: > 0 } subscribers) return;
        IsInvoking = true;
        int kept = 0, reached = 0;
        try
        {
            // No handlers can be added during the loop, so the array stays the same. If a handler calls Clear, the count becomes 0 and the
            // loop ends.
            var entries = subscribers.Entries;
            while (reached < subscribers.Count)
            {
                var entry = entries[reached++];
                if (entry.IsDead) continue;
                if (++kept != reached) entries[kept - 1] = entry;
                Call(entry.Handler, arguments);
            }
        }
        finally
        {
            // Also runs after an exception in a handler, so that the remaining handlers stay subscribed and pending operations are carried
            // out.
            subscribers.EndPass(kept, reached);
            IsInvoking = false;
            if (_queue is { Count: > 0 } queue) Replay(queue);
        }
    }

    private void Defer(in SafeActionQueueItem item) => (_queue ??= []).Add(item);

    private void Replay(List<SafeActionQueueItem> queue)
    {
        // If one of the pending operations raises the event again, new operations go into a new queue, which is processed before the rest
        // of the current one.
        _queue = null;
        CarryOut(queue, 0);
        queue.Clear();
        _queue ??= queue;
    }

    private void CarryOut(List<SafeActionQueueItem> queue, int next)
    {
        try
        {
            while (next < queue.Count)
            {
                var item = queue[next++];
                if (item.Type == SafeActionQueueType.Invoke) InvokeInternal(item.Arguments);
                else if (item.Type == SafeActionQueueType.Subscribe) Subscribe(item.Action);
                else Unsubscribe(item.Action);
            }
        }
        finally
        {
            // An exception must not discard the remaining operations.
            if (next < queue.Count) CarryOut(queue, next);
        }
    }

    private readonly record struct SafeActionQueueItem(SafeActionQueueType Type, THandler? Action, TArguments Arguments);
}
