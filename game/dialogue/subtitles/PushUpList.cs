using System.Collections.Generic;

/// <summary>
/// A list with positions that can be empty. A new item takes the first position and moves the following ones on by one, up to the next
/// empty position. Removing an item moves no others.
/// </summary>
public sealed class PushUpList<T> where T : struct
{
    private readonly List<T?> list = [];

    /// <summary>Number of positions that are occupied.</summary>
    public int Count { get; private set; }

    /// <summary>Number of all positions, including the empty ones.</summary>
    public int BackingCount => list.Count;

    public bool IsReadOnly => false;

    public T? this[int index]
    {
        get => index >= 0 && index < list.Count ? list[index] : null;
        set => list[index] = value;
    }

    public void Add(T item) => Add(item, 0);

    private void Add(T? item, int index)
    {
        if (index < 0) return;
        Count++;
        for (; index < list.Count; index++)
        {
            (item, list[index]) = (list[index], item);
            if (item is null) return;
        }

        list.Add(item);
    }

    public void RemoveAt(int index)
    {
        if (this[index] is null) return;
        list[index] = null;
        Count--;
    }

    public bool Remove(T item)
    {
        var index = IndexOf(item);
        RemoveAt(index);
        return index >= 0;
    }

    public int IndexOf(T item)
    {
        for (var i = 0; i < list.Count; i++)
            if (list[i] is { } held && EqualityComparer<T>.Default.Equals(held, item)) return i;
        return -1;
    }

    public bool Contains(T item) => IndexOf(item) >= 0;

    public void Clear()
    {
        list.Clear();
        Count = 0;
    }
}
