using System;
using System.Collections.Generic;

public static class ListExtensions
{
    public static bool AOTContains<T>(this ICollection<T> collection, T element) => collection.Contains(element);

    /// <summary>
    /// Sorts a short list in place, starting at an index. Null elements come first; the order of equal elements can change.
    /// </summary>
    public static void SelectionSort<T>(this IList<T> list, int offset = 0) where T : IComparable<T>?
    {
        if (offset < 0) return;
        for (var place = offset; place < list.Count; place++)
        {
            var least = place;
            for (var i = place + 1; i < list.Count; i++)
                if (list[i] is null || (list[least] is { } candidate && list[i]!.CompareTo(candidate) < 0)) least = i;
            (list[place], list[least]) = (list[least], list[place]);
        }
    }

    /// <summary>Returns the nearest valid index, or -1 for an empty array.</summary>
    public static int ClampIndex<T>(this T[] array, int index) => Math.Min(Math.Max(index, 0), array.Length - 1);
}
