/*
 * Adds searching, random choice, sorting and shuffling to arrays. Sorting and shuffling work in
 * place.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

public static class ArrayExtensions
{
    public static int IndexOf<T>(this T[] array, T value) => Array.IndexOf(array, value);

    /// <summary>
    /// The comparer gets the array element first and the sought value second; the first match wins,
    /// and -1 means none.
    /// </summary>
    public static int IndexOf<T>(this T[] array, T value, Func<T, T, bool> comparer)
    {
        for (var i = 0; i < array.Length; i++)
            if (comparer(array[i], value)) return i;
        return -1;
    }

    public static int LastIndexOf<T>(this T[] array, T value) => Array.LastIndexOf(array, value);
    public static bool Contains<T>(this T[] array, T value) => Array.IndexOf(array, value) >= 0;
    /// <summary>
    /// A null or empty array gives the default value instead of an exception.
    /// </summary>
    public static T? GetRandomElement<T>(this T[]? array) =>
        array is { Length: > 0 } ? array[SharedRandom.Range(0, array.Length)] : default;

    /// <summary>Sorts the elements from the given offset on. Null elements come first.</summary>
    public static void SelectionSort<T>(this T[] array, int offset = 0) where T : IComparable<T>?
    {
        if (offset < 0) return;
        for (var place = offset; place < array.Length; place++)
        {
            // For 3, null, 1 the first pass picks the null and gives null, 3, 1; the second gives
            // null, 1, 3. Equal elements may change their order.
            var least = place;
            for (var i = place + 1; i < array.Length; i++)
                if (array[i] is null || (array[least] is { } candidate && array[i]!.CompareTo(candidate) < 0)) least = i;
            (array[place], array[least]) = (array[least], array[place]);
        }
    }

    public static void Shuffle<T>(this T[] array)
    {
        for (var i = 0; i < array.Length; i++)
        {
            // Draws only from the places not yet settled, including the current one, so an element
            // can stay where it is.
            var other = SharedRandom.Range(i, array.Length);
            (array[i], array[other]) = (array[other], array[i]);
        }
    }
}
