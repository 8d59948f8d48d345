/*
 * Keeps text values in a dictionary at run time and in an array for serialization. BeforeWriting
 * copies the dictionary to the array and AfterReading rebuilds it. An owner such as Metadata fills
 * this storage in its own BeforeWriting and reads it in its AfterReading, so the owner's callback
 * has to run before this one when writing and after it when reading.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>Settings that are serialized as part of an asset.</summary>
[Serializable]
public sealed class SerializableStorage : Storage, IFieldCallbacks
{
    [Serialized] private InternalStorage[] internalStorage = [];
    private Dictionary<string, string>? internalLookup;

    private Dictionary<string, string> Lookup => internalLookup ??= [];

    public void BeforeWriting()
    {
        // Without a dictionary nothing has been loaded or changed, so the array still holds the
        // valid data.
        if (internalLookup is null) return;
        internalStorage = new InternalStorage[internalLookup.Count];
        var i = 0;
        foreach (var (key, value) in internalLookup) internalStorage[i++] = new InternalStorage(key, value);
    }

    public void AfterReading()
    {
        internalLookup = [];
        // If the array contains a key twice, the later entry wins.
        foreach (var entry in internalStorage) internalLookup[entry.Key] = entry.Value;
    }

    // The lookup already contains the keys.
    public override IEnumerable<string> GetKeys() => Lookup.Keys;
    /// <summary>
    /// Skipping the index keeps an extra "__KEYS" entry out of the dictionary, where GetKeys would
    /// list it as a setting.
    /// </summary>
    protected override bool SetKeyStoreKey(string key) => true;
    protected override bool RemoveKeyStoreKey(string key) => true;

    protected override bool SetStringInternal(string key, string value)
    {
        Lookup[key] = value;
        return true;
    }

    protected override bool SaveInternal() => true;

    protected override bool DeleteAllInternal()
    {
        Lookup.Clear();
        return true;
    }

    protected override bool TryDeleteKeyInternal(string key) => Lookup.Remove(key);
    protected override bool HasKeyInternal(string key) => Lookup.ContainsKey(key);
    protected override bool TryGetStringInternal(string key, out string? value) => Lookup.TryGetValue(key, out value);

    [Serializable]
    public struct InternalStorage(string key, string value)
    {
        [Serialized] private string key = key;
        [Serialized] private string value = value;

        public readonly string Key => key;
        public readonly string Value => value;
    }
}
