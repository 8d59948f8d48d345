using System;
using System.IO;
using System.Linq;
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>Settings in the device's preferences file, each key with a prefix for this storage.</summary>
public sealed class PreferencesStorage(string prefix) : Storage
{
    public PreferencesStorage(DataLocality locality) : this($"{locality}/")
    {
    }

    /// <summary>
    /// Stores nothing and returns false until the preferences file has been read, because writing would overwrite the file.
    /// </summary>
    protected override bool SetStringInternal(string key, string value) =>
        !Preferences.AreMissing && Try(() => Preferences.SetText(KeyToPrefixedKey(key), value));

    protected override bool SaveInternal()
    {
        Preferences.FlushSoon();
        return true;
    }

    // Deletes only this storage's keys, because the preferences also contain save games.
    protected override bool DeleteAllInternal() => Try(() =>
    {
        foreach (var key in GetKeys().ToArray()) Preferences.Delete(KeyToPrefixedKey(key));
        Preferences.Delete(KeyToPrefixedKey(KEY_STORE_KEY));
    });

    protected override bool TryDeleteKeyInternal(string key) =>
        Try(() => Preferences.Delete(KeyToPrefixedKey(key))) && !HasKeyInternal(key);
    protected override bool HasKeyInternal(string key) => Preferences.Has(KeyToPrefixedKey(key));

    protected override bool TryGetStringInternal(string key, out string? value)
    {
        value = HasKeyInternal(key) ? Preferences.GetText(KeyToPrefixedKey(key), null) : null;
        return value is not null;
    }

    private string KeyToPrefixedKey(string key) => prefix + key;

    private static bool Try(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
