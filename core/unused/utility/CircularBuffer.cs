using System;

/// <summary>A buffer of fixed size that keeps the newest items. Index 0 is the newest.</summary>
public sealed class CircularBuffer<T>(int size)
{
    private readonly T?[] data = new T?[size];
    private int currentIndex = size - 1;

    public int Length { get; private set; }
    public T? this[int index] => data[(index + currentIndex) % data.Length];

    public void Push(T item)
    {
        currentIndex = currentIndex == 0 ? data.Length - 1 : currentIndex - 1;
        data[currentIndex] = item;
        Length = Math.Min(Length + 1, data.Length);
    }

    public void Clear()
    {
        Array.Clear(data);
        currentIndex = data.Length - 1;
        Length = 0;
    }
}
