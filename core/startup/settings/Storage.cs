/*
 * Offers typed access on top of a few text operations that each back end implements. Numbers and
 * Booleans are converted to text here and pass through SetString, which stores the value and then
 * records its key in an index entry kept beside the values. GetKeys reads that index, and
 * TryDeleteKey removes the value before its index entry. A back end that can list its own keys
 * overrides the three index methods.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;

namespace QuenbyCore.Persistence;

/// <summary>
/// Text values by key, with an index of the keys for back ends that can't list them. Numbers are formatted independently of the device's
/// culture.
/// </summary>
public abstract class Storage
{
    public const string KEY_STORE_KEY = "__KEYS";
    /// <summary>
    /// A key must not contain this text: "a___b" would be listed as "a" and "b".
    /// </summary>
    public const string KEY_STORE_DELIMITER = "___";

    protected abstract bool SetStringInternal(string key, string value);
    protected abstract bool SaveInternal();
    protected abstract bool DeleteAllInternal();
    protected abstract bool TryDeleteKeyInternal(string key);
    protected abstract bool HasKeyInternal(string key);
    protected abstract bool TryGetStringInternal(string key, out string? value);

    /// <summary>Prepares the back end if necessary.</summary>
    public virtual bool Initialize() => true;

    protected virtual bool RemoveKeyStoreKey(string key)
    {
        if (key == KEY_STORE_KEY || !TryGetStringInternal(KEY_STORE_KEY, out var index)) return true;
        // The delimiter is put before each remaining key, so removing "B" from "___A___B" leaves
        // "___A", the form that SetKeyStoreKey appends to.
        SetStringInternal(KEY_STORE_KEY,
            string.Concat(SplitIndex(index).Where(other => other != key).Select(static other => KEY_STORE_DELIMITER + other)));
        return true;
    }

    /// <summary>Returns the keys in the order in which they were first written.</summary>
    public virtual IEnumerable<string> GetKeys()
    {
        // This runs when enumeration starts, not when the method is called. The keys are then a
        // copy, so deleting entries inside the loop is possible with this version.
        TryGetStringInternal(KEY_STORE_KEY, out var index);
        foreach (var key in SplitIndex(index)) yield return key;
    }

    protected virtual bool SetKeyStoreKey(string key)
    {
        if (key == KEY_STORE_KEY) return true;
        TryGetStringInternal(KEY_STORE_KEY, out var index);
        // A missing index is null and counts as empty text: writing "A" and then "B" gives
        // "___A___B". A known key isn't added again, which keeps the order of first writing.
        if (!SplitIndex(index).Contains(key)) SetStringInternal(KEY_STORE_KEY, index + KEY_STORE_DELIMITER + key);
        return true;
    }

    /// <summary>
    /// The key is indexed only after the value was accepted, so a refused write leaves no key
    /// without a value.
    /// </summary>
    public bool SetString(string key, string value) => SetStringInternal(key, value) && SetKeyStoreKey(key);
    public bool SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
    /// <summary>
    /// Seven significant digits are kept, so 1234.5678 is stored as "1234.568".
    /// </summary>
    public bool SetFloat(string key, float value) => SetString(key, value.ToString("G7", CultureInfo.InvariantCulture));
    public bool SetBool(string key, bool value) => SetInt(key, value ? 1 : 0);

    public bool TryGetString(string key, out string? value) => TryGetStringInternal(key, out value);
    public string? GetString(string key, string? defaultValue = null) => TryGetStringInternal(key, out var value) ? value : defaultValue;

    public bool TryGetInt(string key, out int value)
    {
        value = 0;
        return TryGetStringInternal(key, out var text) && int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);
    }

    public bool TryGetFloat(string key, out float value)
    {
        value = 0f;
        return TryGetStringInternal(key, out var text) && float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value);
    }

    /// <summary>Reads a Boolean value, stored as a number. Every number except 0 is true.</summary>
    public bool TryGetBool(string key, out bool value)
    {
        var found = TryGetInt(key, out var number);
        value = number != 0;
        return found;
    }

    public bool HasKey(string key) => HasKeyInternal(key);
    public bool TryDeleteKey(string key) => TryDeleteKeyInternal(key) && RemoveKeyStoreKey(key);

    public bool Save() => SaveInternal();

    public bool DeleteAll() => DeleteAllInternal();

    /// <summary>
    /// The index begins with a delimiter, which would otherwise produce an empty first key.
    /// </summary>
    private static string[] SplitIndex(string? index) => index?.Split(KEY_STORE_DELIMITER, StringSplitOptions.RemoveEmptyEntries) ?? [];
}
