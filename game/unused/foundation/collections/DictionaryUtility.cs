/*
 * Adds items to dictionaries that hold a list per key, so that callers need not create the list
 * first.
 */
using System.Collections.Generic;

public static class DictionaryUtility
{
    /// <summary>Creates the list if the key is new.</summary>
    public static void AddToList<TKey, TItem>(this Dictionary<TKey, List<TItem>> dictionary, TKey key, TItem item) where TKey : notnull
    {
        if (!dictionary.TryGetValue(key, out var list)) dictionary.Add(key, list = []);
        list.Add(item);
    }

    /// <summary>
    /// An empty sequence leaves the dictionary unchanged: the list is created only when a first
    /// item is added.
    /// </summary>
    public static void AddToList<TKey, TItem>(this Dictionary<TKey, List<TItem>> dictionary, TKey key, IEnumerable<TItem> items)
        where TKey : notnull
    {
        foreach (var item in items) dictionary.AddToList(key, item);
    }
}
