using System;
using System.Collections;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>The handlers of one event in calling order, each once. Knows whose component has been destroyed.</summary>
internal sealed class HandlerList<THandler> : IReadOnlyList<THandler> where THandler : Delegate
{
    private Entry[] entries = new Entry[2];

    public int Count { get; private set; }
    public THandler this[int index] => index < Count ? entries[index].Handler : throw new ArgumentOutOfRangeException(nameof(index));

    /// <summary>The handlers for a pass, which reads <see cref="Count"/> at every step.</summary>
    public Entry[] Entries => entries;

    /// <summary>
    /// Puts a handler at the end, also when it was in the list already. An event that outlives the scenes may never be
    /// raised, so whoever comes takes the place of those who were destroyed.
    /// </summary>
    public void Add(THandler handler)
    {
        Remove(handler);
        if (Count == entries.Length) Array.Resize(ref entries, Count * 2);
        entries[Count++] = new Entry(handler);
    }

    /// <summary>Drops a handler, and every one whose owner has been destroyed.</summary>
    public void Remove(THandler? handler)
    {
        var kept = 0;
        for (var i = 0; i < Count; i++)
            if (!entries[i].IsDead && !entries[i].Handler.Equals(handler)) entries[kept++] = entries[i];
        Cut(kept);
    }

    public void Clear() => Cut(0);

    /// <summary>Closes the gap between the handlers that a pass has kept and those that it did not reach.</summary>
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
        // What is dropped must not be kept alive by the array.
        if (count < Count) Array.Clear(entries, count, Count - count);
        Count = count;
    }

    public readonly struct Entry(THandler handler)
    {
        public readonly THandler Handler = handler;

        // Read once: asking a delegate for its target in every pass costs more than the call.
        private readonly EngineObject? owner = handler.Target as EngineObject;

        public bool IsDead => owner is { IsDestroyed: true };
    }
}
