using System;
using System.Collections;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>The handlers of an event in calling order, without duplicates. Detects handlers whose component has been destroyed.</summary>
internal sealed class HandlerList<THandler> : IReadOnlyList<THandler> where THandler : Delegate
{
    private Entry[] entries = new Entry[2];

    public int Count { get; private set; }
    public THandler this[int index] => index < Count ? entries[index].Handler : throw new ArgumentOutOfRangeException(nameof(index));

    /// <summary>
    /// The array of handlers, for calling them in a loop. Only the first <see cref="Count"/> entries are valid, and a handler can change
    /// the count during the loop.
    /// </summary>
    public Entry[] Entries => entries;

    /// <summary>
    /// Adds a handler at the end of the list, or moves it there. Also removes handlers of destroyed objects, because an event that is never
    /// raised would otherwise grow with each scene.
    /// </summary>
    public void Add(THandler handler)
    {
        Remove(handler);
        if (Count == entries.Length) Array.Resize(ref entries, Count * 2);
        entries[Count++] = new Entry(handler);
    }

    /// <summary>Removes a handler and all handlers of destroyed objects.</summary>
    public void Remove(THandler? handler)
    {
        var kept = 0;
        for (var i = 0; i < Count; i++)
            if (!entries[i].IsDead && !entries[i].Handler.Equals(handler)) entries[kept++] = entries[i];
        Cut(kept);
    }

    public void Clear() => Cut(0);

    /// <summary>
    /// Ends an invocation. Handlers removed meanwhile have left a gap between the handlers that were called and those that weren't reached;
    /// the gap is closed.
    /// </summary>
    public void EndPass(int kept, int reached)
    {
        if (reached >= Count)
        {
            Cut(Math.Min(kept, Count));
            return;
        }

        Array.Copy(entries, reached, entries, kept, Count - reached);
        Cut(kept + Count - reached);
    }

    public IEnumerator<THandler> GetEnumerator()
    {
        for (var i = 0; i < Count; i++) yield return entries[i].Handler;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private void Cut(int count)
    {
        // Cleared so that the array doesn't keep removed handlers alive.
        if (count < Count) Array.Clear(entries, count, Count - count);
        Count = count;
    }

    public readonly struct Entry(THandler handler)
    {
        public readonly THandler Handler = handler;

        // Stored, because reading a delegate's target in each invocation costs more than the call itself.
        private readonly EngineObject? owner = handler.Target as EngineObject;

        public bool IsDead => owner is { IsDestroyed: true };
    }
}
