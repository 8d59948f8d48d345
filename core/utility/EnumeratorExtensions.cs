/*
 * Offers counting, copying, projection, filtering and text output for sequences and for bare
 * enumerators. The sequence overloads fetch an enumerator and pass it to the enumerator overloads,
 * except where the length or contents of an array or list can be taken directly. The separate
 * namespace keeps these methods out of scope until a caller imports it, since their names match
 * those of LINQ.
 */
using System;
using System.Collections.Generic;
using System.Text;

namespace QuenbyCore.Utility.EnumeratorExtensions;

/// <summary>Sequence operators that read from a single enumerator, so each result can be enumerated only once.</summary>
public static class EnumeratorExtensions
{
    /// <summary>
    /// Only sequences other than arrays and lists are walked through, which runs whatever code
    /// produces their elements.
    /// </summary>
    public static int Count<T>(this IEnumerable<T> sequence) =>
        sequence.TryGetFastCount(out var count) ? count : Count(sequence.GetEnumerator());

    /// <summary>Returns the number of remaining elements and consumes them.</summary>
    public static int Count<T>(this IEnumerator<T> enumerator)
    {
        var count = 0;
        while (enumerator.MoveNext()) count++;
        return count;
    }

    /// <summary>Gets the length of an array or list without enumerating it. Returns false for other sequences.</summary>
    public static bool TryGetFastCount<T>(this IEnumerable<T>? sequence, out int count)
    {
        // The count is 0 for other sequences and for null, so it means something only if the
        // method returns true.
        count = sequence switch { T[] array => array.Length, List<T> list => list.Count, _ => 0 };
        return sequence is T[] or List<T>;
    }

    /// <summary>
    /// Arrays and lists are copied too, so the result can be changed without affecting the source.
    /// </summary>
    public static T[] ToArray<T>(this IEnumerable<T> sequence) => sequence switch
    {
        T[] array => (T[])array.Clone(),
        List<T> list => list.ToArray(),
        _ => ToArray(sequence.GetEnumerator()),
    };

    public static T[] ToArray<T>(this IEnumerator<T> enumerator)
    {
        var elements = new List<T>();
        while (enumerator.MoveNext()) elements.Add(enumerator.Current);
        return elements.ToArray();
    }

    /// <summary>
    /// The enumerator is fetched at the call, but the selector runs only as the result is read.
    /// Reading the result again continues with the same enumerator, which is then exhausted.
    /// </summary>
    public static IEnumerable<TResult> Select<T, TResult>(this IEnumerable<T> sequence, Func<T, TResult> selector) =>
        Select(sequence.GetEnumerator(), selector);

    public static IEnumerable<TResult> Select<T, TResult>(this IEnumerator<T> enumerator, Func<T, TResult> selector)
    {
        while (enumerator.MoveNext()) yield return selector(enumerator.Current);
    }

    public static IEnumerable<TResult> SelectMany<T, TResult>(this IEnumerable<T> sequence, Func<T, IEnumerable<TResult>> selector) =>
        SelectMany(sequence.GetEnumerator(), selector);

    public static IEnumerable<TResult> SelectMany<T, TResult>(this IEnumerator<T> enumerator, Func<T, IEnumerable<TResult>> selector)
    {
        // The outer enumerator advances only after the inner sequence has been read to its end. An
        // empty inner sequence contributes nothing.
        while (enumerator.MoveNext())
            foreach (var inner in selector(enumerator.Current)) yield return inner;
    }

    public static IEnumerable<T> Where<T>(this IEnumerable<T> sequence, Func<T, bool> condition) =>
        Where(sequence.GetEnumerator(), condition);

    public static IEnumerable<T> Where<T>(this IEnumerator<T> enumerator, Func<T, bool> condition)
    {
        // Elements are tested one at a time on demand, so a reader that stops early leaves the
        // rest unread.
        while (enumerator.MoveNext())
            if (condition(enumerator.Current)) yield return enumerator.Current;
    }

    /// <summary>Returns the elements as text, with NULL for null elements.</summary>
    public static string ToElementString<T>(this IEnumerable<T> sequence, string separator = ", ") =>
        ToElementString(sequence.GetEnumerator(), separator);

    public static string ToElementString<T>(this IEnumerator<T> enumerator, string separator = ", ")
    {
        var text = new StringBuilder();
        // The separator goes before each element but the first, so none trails. The elements "a"
        // and null give "a, NULL", and no elements give an empty text.
        for (var first = true; enumerator.MoveNext(); first = false)
            text.Append(first ? "" : separator).Append(enumerator.Current?.ToString() ?? "NULL");
        return text.ToString();
    }
}
