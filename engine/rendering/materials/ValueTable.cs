using System;

namespace Engine;

/// <summary>
/// Shader values by property ID. Materials have few, so searching an array is faster than a dictionary, and it can be saved.
/// </summary>
[Serializable]
internal sealed class ValueTable<T>
{
    [Serialized] private int[] ids = [];
    [Serialized] private T[] values = [];
    [Serialized] private int count;

    public int Count => count;
    public ReadOnlySpan<int> Ids => ids.AsSpan(0, count);

    public int IndexOf(int id) => ids.AsSpan(0, count).IndexOf(id);
    public ref T At(int index) => ref values[index];

    public bool TryGet(int id, out T value)
    {
        var index = IndexOf(id);
        value = index >= 0 ? values[index] : default!;
        return index >= 0;
    }

    public void Set(int id, T value)
    {
        var index = IndexOf(id);
        if (index < 0)
        {
            if (count == ids.Length)
            {
                Array.Resize(ref ids, Math.Max(4, count * 2));
                Array.Resize(ref values, ids.Length);
            }

            index = count++;
            ids[index] = id;
        }

        values[index] = value;
    }

    public void Clear()
    {
        Array.Clear(values, 0, count);
        count = 0;
    }

    public void CopyFrom(ValueTable<T> other)
    {
        Clear();
        if (ids.Length < other.count)
        {
            ids = new int[other.count];
            values = new T[other.count];
        }

        other.ids.AsSpan(0, other.count).CopyTo(ids);
        other.values.AsSpan(0, other.count).CopyTo(values);
        count = other.count;
    }
}
