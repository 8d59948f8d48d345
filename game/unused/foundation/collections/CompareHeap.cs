using System;
using System.Collections;
using System.Collections.Generic;

/// <summary>Small collection that returns its smallest element first, and equal ones in the order in which they were added.</summary>
public sealed class CompareHeap<T>(Comparison<T> comparison) : ICollection<T>
{
    private readonly List<T> elements = [];

    public CompareHeap() : this(Comparer<T>.Default.Compare)
    {
    }

    public int Count => elements.Count;
    public bool IsReadOnly => false;

    /// <summary>The type's default value if the collection is empty.</summary>
    public T? Min
    {
        get
        {
            if (elements.Count == 0) return default;
            var least = elements[0];
            for (var i = 1; i < elements.Count; i++)
                if (comparison(elements[i], least) < 0) least = elements[i];
            return least;
        }
    }

    public T? Peek() => Min;

    public T? Pop()
    {
        var least = Min;
        if (elements.Count > 0) elements.Remove(least!);
        return least;
    }

    public void Add(T item) => elements.Add(item);
    public void Clear() => elements.Clear();
    public bool Contains(T item) => elements.Contains(item);
    public void CopyTo(T[] array, int arrayIndex) => elements.CopyTo(array, arrayIndex);
    public bool Remove(T item) => elements.Remove(item);
    public IEnumerator<T> GetEnumerator() => elements.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
