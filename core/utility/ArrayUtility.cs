/*
 * Treats arrays as resizable lists by building a new array and assigning it to the caller's
 * variable. Other references to the old array keep seeing the old contents. Adding goes through
 * Insert, and removal by value finds an index first and then goes through RemoveIndex.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.Utility;

/// <summary>Inserts and removes elements by replacing the array. The remaining elements keep their order.</summary>
public static class ArrayUtility
{
    public static void Add<T>(ref T[] array, T element) => Insert(ref array, array.Length, element);
    public static void AddFirst<T>(ref T[] array, T element) => Insert(ref array, 0, element);

    /// <summary>Inserts an element. If the index lies beyond the end, the gap is filled with default values.</summary>
    public static void Insert<T>(ref T[] array, int index, T element)
    {
        // The second term matters only beyond the end: index 5 in an array of 3 gives a length of
        // 6, with default values at 3 and 4.
        var result = new T[Math.Max(array.Length + 1, index + 1)];
        // Limits the first copy to existing elements. Beyond the end, nothing is left for the
        // second copy.
        var before = Math.Min(index, array.Length);
        Array.Copy(array, result, before);
        Array.Copy(array, before, result, index + 1, array.Length - before);
        result[index] = element;
        array = result;
    }

    /// <summary>Inserts a range of one array into another array or into the same one.</summary>
    public static void Insert<T>(T[] source, int sourceIndex, ref T[] destination, int destinationIndex, int count)
    {
        // The result is filled completely before the destination is replaced, so the source may be
        // the same array. The destination index must lie between 0 and the length, or copying
        // throws.
        var result = new T[destination.Length + count];
        Array.Copy(destination, result, destinationIndex);
        Array.Copy(source, sourceIndex, result, destinationIndex, count);
        Array.Copy(destination, destinationIndex, result, destinationIndex + count, destination.Length - destinationIndex);
        destination = result;
    }

    /// <summary>
    /// The array must have an element, because Resize throws on a negative length.
    /// </summary>
    public static void RemoveLast<T>(ref T[] array) => Array.Resize(ref array, array.Length - 1);
    public static void Clear<T>(ref T[] array) => array = [];
    public static void RemoveIndex<T>(ref T[] array, int index) => RemoveIndex(ref array, index, 1);

    /// <summary>Removes up to the given number of elements.</summary>
    public static void RemoveIndex<T>(ref T[] array, int index, int count)
    {
        // Cuts the count at the end of the array: index 2 and count 5 in an array of 4 remove two
        // elements.
        count = Math.Min(count, array.Length - index);
        var result = new T[array.Length - count];
        Array.Copy(array, result, index);
        Array.Copy(array, index + count, result, index, array.Length - index - count);
        array = result;
    }

    /// <summary>
    /// Removes only the first match; the overload of RemoveLast with an element removes only the
    /// last.
    /// </summary>
    public static bool Remove<T>(ref T[] array, T element) => RemoveFound(ref array, array.IndexOf(element));
    public static bool RemoveLast<T>(ref T[] array, T element) => RemoveFound(ref array, array.LastIndexOf(element));

    public static bool RemoveAll<T>(ref T[] array, T element)
    {
        var kept = Array.FindAll(array, other => !EqualityComparer<T>.Default.Equals(other, element));
        // Without a match the caller keeps the same array instance.
        if (kept.Length == array.Length) return false;
        array = kept;
        return true;
    }

    /// <summary>Returns whether there were any null elements. References to destroyed objects are kept.</summary>
    public static bool ResizeToRemoveNullReferences<T>([NotNullIfNotNull(nameof(array))] ref T[]? array) where T : class?
    {
        if (array is null || Array.IndexOf(array, null) < 0) return false;
        array = Array.FindAll(array, static element => element is not null);
        return true;
    }

    /// <summary>
    /// Compares contents in order. Two null arrays are equal, but null and an empty array are not.
    /// </summary>
    public static bool Equals<T>(T[]? a, T[]? b) where T : IEquatable<T>
    {
        if (ReferenceEquals(a, b)) return true;
        return a is not null && b is not null && a.AsSpan().SequenceEqual(b);
    }

    /// <summary>
    /// The cast turns a negative index into a large number, -1 into 4294967295, so one comparison
    /// covers both bounds.
    /// </summary>
    public static bool IsInRange<T>([NotNullWhen(true)] this T[]? array, int index) =>
        array is not null && (uint)index < (uint)array.Length;

    private static bool RemoveFound<T>(ref T[] array, int index)
    {
        if (index < 0) return false;
        RemoveIndex(ref array, index);
        return true;
    }
}
