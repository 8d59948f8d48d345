using System;
using System.Collections;
using System.Collections.Generic;

namespace QuenbyCore.Utility;

/// <summary>A read-only view of the first elements of a reusable array. Creating and enumerating it doesn't allocate.</summary>
public readonly struct ReadOnlyArray<T>(T[] array, int length) : IReadOnlyList<T>
{
    public ReadOnlyArray(T[] array) : this(array, array.Length)
    {
    }

    public int Length { get; } = length;

    /// <summary>The complete underlying array.</summary>
    public T[] Array { get; } = array;

    int IReadOnlyCollection<T>.Count => Length;
    public T this[int index] => (uint)index < (uint)Length ? Array[index] : throw new IndexOutOfRangeException();
    public ReadOnlySpan<T> AsSpan() => Array.AsSpan(0, Length);

    /// <summary>Returns a copy of the complete underlying array, including elements outside the view.</summary>
    public T[] Clone() => (T[])Array.Clone();

    public ReadOnlyArrayEnumerator GetEnumerator() => new(Array, Length);
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public struct ReadOnlyArrayEnumerator(T[] array, int length) : IEnumerator<T>
    {
        public T[]? Array { get; private set; } = array;
        public int Index { get; private set; } = -1;
        public int Length { get; } = length;

        public readonly T Current => Array![Index];
        readonly object? IEnumerator.Current => Current;

        public bool MoveNext()
        {
            if (Index + 1 >= Length) return false;
            Index++;
            return true;
        }

        public void Reset() => Index = -1;
        public void Dispose() => Array = null;
    }
}
