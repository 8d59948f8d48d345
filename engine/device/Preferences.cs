using System;
using System.Collections.Generic;
using System.IO;

namespace Engine;

/// <summary>The values that the device keeps for the game, save games included. For the main thread only.</summary>
public static class Preferences
{
    private static Dictionary<string, PreferenceValue>? values;
    private static PreferencesFile? file;
    private static bool changed;

    static Preferences() => CleanStart.Register(Forget);

    public static bool Has(string key) => Values.ContainsKey(key);

    /// <summary>The text, or the default when there is none or the value is a number.</summary>
    public static string? GetText(string key, string? defaultValue = "") =>
        Values.TryGetValue(key, out var value) && value.Text is { } text ? text : defaultValue;

    /// <summary>The number, or the default when there is none or the value is a text.</summary>
    public static int GetInt(string key, int defaultValue = 0) =>
        Values.TryGetValue(key, out var value) && value.Text is null ? value.Number : defaultValue;

    public static void SetText(string key, string value)
    {
        ArgumentNullException.ThrowIfNull(value);
        Set(key, new PreferenceValue(value, 0));
    }

    public static void SetInt(string key, int value) => Set(key, new PreferenceValue(null, value));

    public static void Delete(string key) => changed |= Values.Remove(key);

    /// <summary>Writes everything to disk: afterwards the file holds the new values, after a failure or a crash the old ones. Raises an <see cref="IOException"/> when it cannot be written.</summary>
    public static void Flush()
    {
        if (!changed) return;
        file!.Write(Values);
        changed = false;
    }

    private static Dictionary<string, PreferenceValue> Values
    {
        get
        {
            if (!MainThread.IsCurrent) throw new InvalidOperationException("The preferences belong to the main thread.");
            if (values is not null) return values;
            file = new PreferencesFile(Path.Combine(GameLoop.Host.DataFolder, "preferences"));
            return values = file.Read();
        }
    }

    private static void Set(string key, PreferenceValue value)
    {
        var all = Values;
        if (all.TryGetValue(key, out var old) && old == value) return;
        all[key] = value;
        changed = true;
    }

    private static void Forget()
    {
        values = null;
        file = null;
        changed = false;
    }
}
