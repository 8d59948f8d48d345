using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.Utility;

/// <summary>
/// An event whose handlers may come, go and raise it again while it is being raised. Each handler is held once;
/// one that is bound to a destroyed engine object is dropped instead of called.
/// </summary>
public abstract class SafeEvent<THandler, TArguments> where THandler : Delegate
{
    private HandlerList<THandler>? _subscribers;
    private List<SafeActionQueueItem>? _queue;

    private protected SafeEvent()
    {
    }

    private bool IsInvoking { get; set; }

    /// <summary>The handlers held, those of destroyed owners included until something drops them.</summary>
    public int Count => _subscribers?.Count ?? 0;

    /// <summary>A live view of the handlers.</summary>
    public IReadOnlyList<THandler> GetSubscribers() => _subscribers ??= new HandlerList<THandler>();

    /// <summary>Adds a handler at the end, or moves it there. During a pass it joins after that pass.</summary>
    public void Subscribe(THandler? handler)
    {
        if (handler is null) return;
        if (IsInvoking) Defer(new(SafeActionQueueType.Subscribe, handler, default!));
        else (_subscribers ??= new HandlerList<THandler>()).Add(handler);
    }

    /// <summary>Removes a handler. During a pass it is still called in that pass.</summary>
    public void Unsubscribe(THandler? handler)
    {
        if (handler is null) return;
        if (IsInvoking) Defer(new(SafeActionQueueType.Unsubscribe, handler, default!));
        else _subscribers?.Remove(handler);
    }

    /// <summary>Removes every handler at once; what was deferred stays deferred.</summary>
    public void Clear() => _subscribers?.Clear();

    /// <summary>Drops the handlers of destroyed owners. A running pass does that by itself.</summary>
    public void Prune()
    {
        if (!IsInvoking) _subscribers?.Remove(null);
    }

    [Obsolete("Collect() is deprecated, please use Prune() instead.")]
    public void Collect() => Prune();

    /// <summary>Calls every handler. From inside a handler the call waits for the running pass to end.</summary>
    private protected void Raise(TArguments arguments)
    {
        if (IsInvoking) Defer(new(SafeActionQueueType.Invoke, null, arguments));
        else InvokeInternal(arguments);
    }

    private protected abstract void Call(THandler handler, in TArguments arguments);

    /// <summary>The event with one more handler, for its operator; nothing stays nothing.</summary>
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
            // Nothing is added during a pass, so the array stays the same; clearing ends the pass by the count.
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
            // Also when a handler has failed: those that were not reached stay, and what was deferred happens.
            subscribers.EndPass(kept, reached);
            IsInvoking = false;
            if (_queue is { Count: > 0 } queue) Replay(queue);
        }
    }

    private void Defer(in SafeActionQueueItem item) => (_queue ??= []).Add(item);

    private void Replay(List<SafeActionQueueItem> queue)
    {
        // A pass among the deferred requests collects its own, and has them carried out before the rest of these.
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
            // A failed pass must not swallow the requests behind it.
            if (next < queue.Count) CarryOut(queue, next);
        }
    }

    private readonly record struct SafeActionQueueItem(SafeActionQueueType Type, THandler? Action, TArguments Arguments);
}
