using System;

/// <summary>A short sorted part of an <see cref="OrderedList{T}"/>. Removing the first element doesn't move the others.</summary>
internal sealed class OrderedRun<T>(int capacity) where T : IComparable<T>
{
    /// <summary>
    /// Maximum number of elements in a run. In a longer run, moving elements for an insertion would take longer than finding the right run.
    /// </summary>
    public const int Longest = 64;

    private T[] items = new T[capacity];
    private int start;

    public int Count { get; private set; }
    public bool IsFull => Count == Longest;
    public ref readonly T First => ref items[start];
    public ref readonly T Last => ref items[start + Count - 1];
    public T this[int index] => items[start + index];

    public int Capacity
    {
        get => items.Length;
        set
        {
            MoveToFront();
            if (value >= Count) Array.Resize(ref items, value);
        }
    }

    /// <summary>Inserts an item after all elements that are less than or equal to it.</summary>
    public void Add(T item)
    {
        if (start + Count == items.Length) MakeRoom();
        int low = start, high = start + Count;
        if (Count > 0 && Last.CompareTo(item) <= 0) low = high;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (items[middle].CompareTo(item) <= 0) low = middle + 1;
            else high = middle;
        }

        Array.Copy(items, low, items, low + 1, start + Count - low);
        items[low] = item;
        Count++;
    }

    public void RemoveAt(int index)
    {
        if (index == 0)
        {
            items[start++] = default!;
        }
        else
        {
            Array.Copy(items, start + index + 1, items, start + index, Count - index - 1);
            items[start + Count - 1] = default!;
        }

        if (--Count == 0) start = 0;
    }

    /// <summary>Moves the second half of the elements to an empty run.</summary>
    public void GiveHalf(OrderedRun<T> other)
    {
        var kept = Count / 2;
        Array.Copy(items, start + kept, other.items, 0, Count - kept);
        Array.Clear(items, start + kept, Count - kept);
        other.Count = Count - kept;
        Count = kept;
    }

    private void MakeRoom()
    {
        if (start > 0) MoveToFront();
        else Array.Resize(ref items, Math.Clamp(items.Length * 2, OrderedList<T>.DEFAULT_SIZE, Longest));
    }

    private void MoveToFront()
    {
        if (start == 0) return;
        Array.Copy(items, start, items, 0, Count);
        Array.Clear(items, Count, start);
        start = 0;
    }
}
