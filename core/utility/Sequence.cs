using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.State;

namespace QuenbyCore.Utility;

/// <summary>A list whose elements are returned one after another.</summary>
public sealed class Sequence<T> : IState
{
    private readonly T[] elements;
    private readonly bool hasState;
    private readonly RandomSource? random;

    /// <summary>Doesn't save the position.</summary>
    public Sequence(IEnumerable<T> elements) : this(elements, 0)
    {
    }

    /// <summary>
    /// Creates a sequence that saves its position only in the mode <see cref="SequenceMode.StatelessRandom"/>. To save the position in the
    /// other modes, use the constructor that also has an index.
    /// </summary>
    /// <param name="random">The source of random positions. Null for <see cref="SharedRandom"/>.</param>
    public Sequence(IEnumerable<T> elements, SequenceMode mode, RandomSource? random = null) : this(elements, 0)
    {
        this.random = random;
        Index = GetStartIndex(mode, Count, 0, random);
        hasState = mode == SequenceMode.StatelessRandom;
    }

    /// <summary>Doesn't save the position.</summary>
    public Sequence(IEnumerable<T> elements, int index)
    {
        this.elements = elements.ToArray();
        Index = index;
    }

    /// <summary>Creates a sequence. Its position is saved, unless the mode is <see cref="SequenceMode.StatelessRandom"/>.</summary>
    public Sequence(IEnumerable<T> elements, SequenceMode mode, int index) : this(elements, index)
    {
        Index = GetStartIndex(mode, Count, index);
        hasState = mode != SequenceMode.StatelessRandom;
    }

    /// <summary>Index of the next element.</summary>
    public int Index { get; set; }

    public int Count => elements.Length;
    public T this[int key] => elements[key];

    public static int GetStartIndex(SequenceMode mode, int count, int defaultIndex, RandomSource? random = null) =>
        mode is SequenceMode.UniqueRandom or SequenceMode.Random or SequenceMode.StatelessRandom
            ? Draw(random, 0, count) : defaultIndex;

    public static int GetNextIndex(SequenceMode mode, int index, int length, RandomSource? random = null)
    {
        if (length <= 0) return -1;
        return mode switch
        {
            SequenceMode.UniqueRandom => (index + Draw(random, 1, length)) % length,
            SequenceMode.Random or SequenceMode.StatelessRandom => Draw(random, 0, length),
            SequenceMode.Stay => index,
            SequenceMode.Sequential => Math.Clamp(index + 1, 0, length - 1),
            _ => (index + 1) % length,
        };
    }

    /// <summary>Returns the element at the current index and advances; null if the sequence is empty.</summary>
    public T? Get(SequenceMode mode)
    {
        if (Count == 0) return default;
        var element = elements[Index];
        Index = GetNextIndex(mode, Index, Count, random);
        return element;
    }

    public T? Get(int index, SequenceMode mode)
    {
        if (!IsInRange(index))
        {
            EngineLog.Error($"Index {index} is not in range.");
            return default;
        }

        Index = index;
        return Get(mode);
    }

    public bool IsInRange(int index) => elements.IsInRange(index);
    public int IndexOf(T element) => elements.IndexOf(element);

    public void SetState(IReader reader)
    {
        Index = hasState ? reader.ReadByte() : Draw(random, 0, Count);
        // A save game of another version may refer to an element that no longer exists.
        if (!IsInRange(Index)) Index = 0;
    }

    public void GetState(IWriter writer)
    {
        if (hasState) writer.WriteByte(Index);
    }

    private static int Draw(RandomSource? random, int min, int max) => random?.Range(min, max) ?? SharedRandom.Range(min, max);
}
