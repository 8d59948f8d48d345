/*
 * Turns the table's raw strings into booleans, textures and audio clips, and helps to read CSV
 * rows. The parsers fit the map parameter of GetCachedArray, which applies one to an id's entries
 * across the languages. Input that can't be parsed is logged and becomes false or null.
 */
using System;
using System.Collections.Generic;
using Engine;

/// <summary>Converts entries of the text table into typed values.</summary>
public sealed partial class Locale
{
    /// <summary>Returns the converted value for each language. Empty entries give the type's default value.</summary>
    public static T?[] GetCachedArray<T>(LocalizationID id, int idCount, int languageCount, Entry[] entries, Func<string, T> map)
    {
        // The table holds all ids of one language, then those of the next: with 100 ids, id 5 in
        // language 2 is entry 205.
        var values = new T?[languageCount];
        for (var language = 0; language < languageCount; language++)
            if (entries[(int)id + language * idCount] is { IsEmpty: false } entry) values[language] = map(entry.value);
        return values;
    }

    /// <summary>
    /// Accepts "true" and "false" in any case; "1" or an empty text is logged and gives false.
    /// </summary>
    public static bool ParseBool(string s)
    {
        if (bool.TryParse(s, out var value)) return value;
        LogError("Cannot parse \"{0}\" as boolean", s);
        return false;
    }

    public static Texture? ParseTexture(string s) => ParseResource<Texture>(s, "texture");
    public static AudioClip? ParseAudioClip(string s) => ParseResource<AudioClip>(s, "audio clip");

    public static int IndexOf(CSV.Row row, string value)
    {
        for (var i = 0; i < row.Length; i++)
            if (row[i] == value) return i;
        return -1;
    }

    /// <summary>
    /// Accepts the -1 of IndexOf too: as uint it is 4294967295, beyond any row length, so one
    /// comparison covers both bounds.
    /// </summary>
    public static bool TryGetIndex(CSV.Row row, int index, out string? value)
    {
        var isInside = (uint)index < (uint)row.Length;
        value = isInside ? row[index] : null;
        return isInside;
    }

    /// <summary>
    /// Replaces a backslash followed by n with a real line break.
    /// </summary>
    public static string EscapeValue(string value) => value.Replace("\\n", "\n", StringComparison.Ordinal);

    public static void LogError(string format, params object?[] args) => Log.ErrorNoContext("[Locale] " + format, args);
    public static void LogWarning(string format, params object?[] args) => Log.WarningNoContext("[Locale] " + format, args);

    private static T? ParseResource<T>(string path, string kind) where T : EngineObject
    {
        if (Resources.Get<T>(path) is { } found) return found;
        LogError("Cannot parse \"{0}\" as {1}", path, kind);
        return null;
    }

    public static class LocalizationTypeUtility
    {
        private static readonly Dictionary<string, LocalizationType> MAP = Build();

        public static bool TryParse(string name, out LocalizationType type) => MAP.TryGetValue(name, out type);

        private static Dictionary<string, LocalizationType> Build()
        {
            // Names must match exactly in case, and combinations such as "Text, Song" have no key.
            var map = new Dictionary<string, LocalizationType>(StringComparer.Ordinal);
            foreach (var type in Enum.GetValues<LocalizationType>()) map.Add(type.ToString(), type);
            return map;
        }
    }
}
