/*
 * Passes objects straight to FieldJson, but stores a dictionary as an array of key-value pairs
 * inside a container struct. Writing copies the pairs into that container, and reading fills a new
 * dictionary from it, so dictionary text must be read with the FromJson overload that has two type
 * parameters.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Converts serializable objects to JSON and back.</summary>
public static class QuenbyJsonUtility
{
    public static string ToJson(object obj, bool prettyPrint = false) => FieldJson.Write(obj, prettyPrint);
    public static T FromJson<T>(string json) => FieldJson.Read<T>(json);

    /// <summary>Fields that the text doesn't contain stay unchanged.</summary>
    public static void FromJsonOverwrite(string json, object objectToOverwrite) => FieldJson.Fill(json, objectToOverwrite);

    /// <summary>
    /// Chosen only if the argument's static type is Dictionary; one held in an object variable goes
    /// to the overload above.
    /// </summary>
    public static string ToJson<TKey, TValue>(Dictionary<TKey, TValue> dictionary, bool prettyPrint = false) where TKey : notnull =>
        FieldJson.Write(new KeyValueContainer<TKey, TValue>([.. dictionary.Select(static pair => new KeyValue<TKey, TValue>(pair))]),
            prettyPrint);

    public static Dictionary<TKey, TValue> FromJson<TKey, TValue>(string json) where TKey : notnull
    {
        var dictionary = new Dictionary<TKey, TValue>();
        // Missing content gives an empty dictionary. If a key occurs twice, the later value wins,
        // where Add would throw.
        foreach (var pair in FieldJson.Read<KeyValueContainer<TKey, TValue>>(json).Content ?? []) dictionary[pair.Key] = pair.Value;
        return dictionary;
    }

    [Serializable]
    public struct KeyValue<TKey, TValue>(TKey key, TValue value)
    {
        [Serialized] private TKey key = key;
        [Serialized] private TValue value = value;

        public KeyValue(KeyValuePair<TKey, TValue> pair) : this(pair.Key, pair.Value)
        {
        }

        public readonly TKey Key => key;
        public readonly TValue Value => value;
        public static implicit operator KeyValuePair<TKey, TValue>(KeyValue<TKey, TValue> pair) => new(pair.key, pair.value);
        public static implicit operator KeyValue<TKey, TValue>(KeyValuePair<TKey, TValue> pair) => new(pair);
    }

    [Serializable]
    public struct KeyValueContainer<TKey, TValue>(KeyValue<TKey, TValue>[] content)
    {
        /// <summary>
        /// Null in a default instance, because the constructor doesn't run for it.
        /// </summary>
        [Serialized] private KeyValue<TKey, TValue>[]? content = content;
        public readonly KeyValue<TKey, TValue>[]? Content => content;
    }
}
