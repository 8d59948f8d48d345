using System;
using System.Collections;
using System.Collections.Generic;

/// <summary>
/// A list in ascending order. Equal elements stay in the order in which they were added. The elements are stored in short runs, so that an
/// insertion moves only a few of them.
/// </summary>
public sealed class OrderedList<T> : IList<T> where T : IComparable<T>
{
    public const int DEFAULT_SIZE = 2;

    // The runs that contain the elements. A run is never empty, unless it is the only one.
    private readonly List<OrderedRun<T>> list = [new(DEFAULT_SIZE)];
    private readonly Stack<OrderedRun<T>> spare = new();

    public int Count { get; private set; }
    public bool IsReadOnly => false;
    public T First => this[0];

    /// <summary>The number of elements for which memory is reserved. Can't be less than the count.</summary>
    public int Capacity
    {
        get
        {
            var capacity = spare.Count * OrderedRun<T>.Longest;
            foreach (var run in list) capacity += run.Capacity;
            return capacity;
        }
        set
        {
            ArgumentOutOfRangeException.ThrowIfLessThan(value, Count);
            if (list is [var only]) only.Capacity = Math.Min(value, OrderedRun<T>.Longest);
            while (Capacity < value) spare.Push(new OrderedRun<T>(OrderedRun<T>.Longest));
        }
    }

    public T this[int index]
    {
        get
        {
            var run = RunOf(ref index);
            return list[run][index];
        }
        set => throw new NotSupportedException("OrderedList does not support setting (use Add).");
    }

    public void Add(T item)
    {
        // Most new elements belong at the end, so the last run is checked first.
        var at = list.Count - 1;
        if (at > 0 && item.CompareTo(list[at].First) < 0) at = LastNotAfter(item, at);
        var run = list[at];
        if (run.IsFull)
        {
            // A full run gives half of its elements to a new run. However, if the new element comes after all others, the full run stays
            // unchanged, and the new element starts the new run.
            var next = spare.Count > 0 ? spare.Pop() : new OrderedRun<T>(OrderedRun<T>.Longest);
            list.Insert(at + 1, next);
            if (at < list.Count - 2 || item.CompareTo(run.Last) < 0) run.GiveHalf(next);
            if (next.Count == 0 || item.CompareTo(next.First) >= 0) run = next;
        }

        run.Add(item);
        Count++;
    }

    public void RemoveFirst() => RemoveAt(0);

    /// <summary>Removes and returns the first element.</summary>
    public T Unqueue()
    {
        var first = First;
        RemoveFirst();
        return first;
    }

    public void RemoveAt(int index)
    {
        var at = RunOf(ref index);
        var run = list[at];
        run.RemoveAt(index);
        Count--;
        if (run.Count > 0 || list.Count == 1) return;
        list.RemoveAt(at);
        if (run.Capacity == OrderedRun<T>.Longest) spare.Push(run);
    }

    /// <summary>Removes the first element that equals the item.</summary>
    public bool Remove(T item)
    {
        var index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }

    public void Clear()
    {
        while (Count > 0) RemoveAt(Count - 1);
    }

    public int IndexOf(T item)
    {
        var index = 0;
        foreach (var element in this)
        {
            if (EqualityComparer<T>.Default.Equals(element, item)) return index;
            index++;
        }

        return -1;
    }

    public bool Contains(T item) => IndexOf(item) >= 0;

    public void CopyTo(T[] array, int arrayIndex)
    {
        foreach (var element in this) array[arrayIndex++] = element;
    }

    public void Insert(int index, T item) => throw new NotSupportedException("OrderedList does not support insertion.");

    public IEnumerator<T> GetEnumerator()
    {
        foreach (var run in list)
            for (var i = 0; i < run.Count; i++) yield return run[i];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>
    /// Searches the runs in front of the given one. Returns the last run whose first element isn't greater than the item, or the first run
    /// if there is none.
    /// </summary>
    private int LastNotAfter(T item, int before)
    {
        int low = 0, high = before;
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (item.CompareTo(list[middle].First) < 0) high = middle;
            else low = middle;
        }

        return low;
    }

    /// <summary>Returns the run that contains an element. The index in the list is replaced by the index in this run.</summary>
    private int RunOf(ref int index)
    {
        if ((uint)index >= (uint)Count) throw new ArgumentOutOfRangeException(nameof(index));
        var at = 0;
        while (index >= list[at].Count) index -= list[at++].Count;
        return at;
    }
}
