/*
 * Loads languages and texts lazily: the properties check a dirty flag and a null cache, then call
 * LoadLanguages or LoadValues, which read JSON resources, convert them with FromObjectModel and
 * store the result. Invalid JSON and conversion errors are logged rather than thrown. The language
 * map isn't part of this: UpdateLanguageMap must be called before LanguageMap is used, and again
 * after the languages are reloaded.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Localization.ObjectModel;
using QuenbyCore.Utility;

namespace QuenbyCore.Localization;

/// <summary>
/// The languages and texts of the core library, read from text resources on first use. Faulty content is logged and ignored.
/// </summary>
public static partial class Locale
{
    public const string LANGUAGES_RESOURCES_PATH = "Localization/languages";
    public const string VALUES_RESOURCES_DIRECTORY = "Localization/values/";
    public const string LOCALIZATION_RESOURCES_DIRECTORY_NAME = "Localization/";
    public const string LANGUAGES_FILE_NAME = "languages";
    public const string VALUES_DIRECTORY_NAME = "values/";
    public const string RESOURCES = "Assets/Resources/";
    public const string JSON_EXTENSION = ".json";

    private static readonly Dictionary<string, Language> languageMap = [];
    private static IReadOnlyList<Value>? values;
    private static IReadOnlyList<string> groups = [];
    private static IReadOnlyList<Language>? languages;
    private static bool isLanguagesFaulty;

    static Locale() => CleanStart.Register(static () =>
    {
        // Null caches force a new read at the next access, whatever the dirty flags say. The
        // groups needn't be cleared, as they are rebuilt together with the values.
        values = null;
        languages = null;
        languageMap.Clear();
        IsValuesFaulty = isLanguagesFaulty = false;
    });

    public static IReadOnlyList<Value> Values
    {
        get
        {
            EnsureValues();
            return values!;
        }
    }

    public static IReadOnlyList<string> Groups
    {
        get
        {
            // The groups are gathered while the values are read, so loading those fills both.
            EnsureValues();
            return groups;
        }
    }

    /// <summary>Set this to true to read the texts again at the next access.</summary>
    public static bool IsValuesDirty { get; set; } = true;

    /// <summary>Whether a file was invalid JSON when the texts were last read.</summary>
    public static bool IsValuesFaulty { get; private set; }

    public static IReadOnlyList<Language> Languages
    {
        get
        {
            EnsureLanguages();
            return languages!;
        }
    }

    /// <summary>Set this to true to read the languages again at the next access.</summary>
    public static bool IsLanguagesDirty { get; set; } = true;

    /// <summary>
    /// Loads the languages first if necessary, since the flag is set by reading. IsValuesFaulty, by
    /// contrast, reports on the last read without starting one.
    /// </summary>
    public static bool IsLanguagesFaulty
    {
        get
        {
            EnsureLanguages();
            return isLanguagesFaulty;
        }
    }

    /// <summary>The languages by code, as of the last update.</summary>
    public static IReadOnlyDictionary<string, Language> LanguageMap => languageMap;

    public static void UpdateLanguageMap()
    {
        languageMap.Clear();
        // A faulty list may contain duplicate codes, on which Add would throw, so the map stays
        // empty.
        if (IsLanguagesFaulty) return;
        foreach (var language in Languages) languageMap.Add(language.Code, language);
    }

    public static void LoadLanguages()
    {
        languages = ReadLanguages();
        // Cleared after the read, so that an exception leaves the languages dirty and the next
        // access tries again.
        IsLanguagesDirty = false;
    }

    public static void LoadValues()
    {
        ReadValues();
        IsValuesDirty = false;
    }

    /// <summary>
    /// Reads the language file. If the list of languages contains errors, it is returned in the order of the file instead of sorted.
    /// </summary>
    public static IReadOnlyList<Language> ReadLanguages()
    {
        // A direct call changes this flag but not the cached list, which LoadLanguages assigns.
        isLanguagesFaulty = false;
        // A missing resource gives an empty list and doesn't count as faulty.
        if (Resources.Get<TextAsset>(LANGUAGES_RESOURCES_PATH) is not { } resource) return [];
        if (!TryParse<LocalizationLanguages>(resource, "Could not deserialize language file.", out var model))
        {
            isLanguagesFaulty = true;
            return [];
        }

        var messages = FromObjectModel(null, model, out var read);
        if (messages is null)
        {
            read.Sort();
            EngineLog.Info("Successfully read languages from disk.");
            return read;
        }

        isLanguagesFaulty = true;
        EngineLog.Error($"Error in object model:\n{messages}");
        return read;
    }

    /// <summary>
    /// Reads the texts of all files and replaces the cached texts and groups at the end, so an
    /// exception midway keeps the former ones. The fault flag is reset once, before the first file,
    /// so that one invalid file is enough to leave it set.
    /// </summary>
    public static void ReadValues()
    {
        IsValuesFaulty = false;
        var read = new List<Value>();
        // The set lists a group shared by several texts once and keeps the names in the order of
        // the current culture.
        var groupNames = new SortedSet<string>(StringComparer.CurrentCulture);
        foreach (var resource in Resources.GetTexts(VALUES_RESOURCES_DIRECTORY.TrimEnd('/')))
        {
            foreach (var value in ReadValues(resource))
            {
                read.Add(value);
                if (!string.IsNullOrEmpty(value.Group)) groupNames.Add(value.Group);
            }
        }

        read.Sort();
        values = read;
        groups = [.. groupNames];
    }

    /// <summary>Returns the valid texts of one file.</summary>
    public static IEnumerable<Value> ReadValues(TextAsset? textResource)
    {
        // As an iterator, this method runs while it is enumerated: parsing, logging and setting
        // the fault flag happen at the first step, not at the call.
        if (textResource is null) yield break;
        if (!TryParse<LocalizedValues>(textResource, $"Could not deserialize value file: {textResource.Name}.", out var model))
        {
            IsValuesFaulty = true;
            yield break;
        }

        // Errors in single texts are logged without setting IsValuesFaulty, unlike errors in
        // languages, which do set their flag. The texts that remain are still returned.
        if (FromObjectModel(null, model, out var read) is { } messages) EngineLog.Error($"Error in object model:\n{messages}");
        foreach (var value in read) yield return value;
    }

    private static void EnsureLanguages()
    {
        if (IsLanguagesDirty || languages is null) LoadLanguages();
    }

    private static void EnsureValues()
    {
        if (IsValuesDirty || values is null) LoadValues();
    }

    /// <summary>
    /// Turns a FormatException into a log entry and false; other exceptions reach the caller. After
    /// a failure the model is the default struct, whose array is null.
    /// </summary>
    private static bool TryParse<T>(TextAsset resource, string failure, out T model) where T : struct
    {
        try
        {
            model = QuenbyJsonUtility.FromJson<T>(resource.Text);
            return true;
        }
        catch (FormatException)
        {
            EngineLog.Error(failure);
            model = default;
            return false;
        }
    }
}
