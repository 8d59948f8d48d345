using System;
using System.Collections.Generic;
using Engine;

/// <summary>Finds texts by their ids, with or without a category.</summary>
public sealed partial class LocalizationManager
{
    private const string EmptyId = "EMPTY";

    // The category and term of each id. Cached, because finding them can require a search through all categories.
    private static readonly Dictionary<string, (string Category, string Term)> keyMap = new(StringComparer.Ordinal);

    // The unknown ids that have been logged, so that each is logged only once.
    private static readonly HashSet<string> unknown = [];

    /// <summary>Returns a text by its id, or an empty one if it doesn't exist.</summary>
    public static string Get(string? id, Language? overrideLanguage = null)
    {
        if (string.IsNullOrEmpty(id)) id = EmptyId;
        var language = overrideLanguage ?? Language;
        var text = Translations.Get(PlaceOf(id, language).Term, language);
        if (text.Length == 0 && id != EmptyId && unknown.Add(id)) Log.WarningNoContext("Unknown text ID: {0}.", id);
        return text.Replace("\\n", "\n", StringComparison.Ordinal);
    }

    /// <summary>Returns the category of an id. Empty if the id is unknown or has none.</summary>
    public static string GetCategory(string? id) => PlaceOf(string.IsNullOrEmpty(id) ? EmptyId : id, Language).Category;

    public static string Get(LocalizationID id) => Locale.Instance.Get(id, Language);
    public static bool GetBool(LocalizationID id) => Locale.Instance.GetBool(id, Language);
    public static Texture? GetTexture(LocalizationID id) => Locale.Instance.GetTexture(id, Language);
    public static AudioClip? GetAudioClip(LocalizationID id) => Locale.Instance.GetAudioClip(id, Language);

    /// <summary>Sets translations of a text. Adds the text if it is new.</summary>
    public static void AddOrUpdateTerm(string term, IEnumerable<(Language Language, string Text)> translations)
    {
        if (GetCategory(term) is { Length: > 0 } category) term = $"{category}/{term}";
        foreach (var (language, text) in translations) Translations.Set(term, language, text);
    }

    /// <summary>Returns the name that the text tables use for a language.</summary>
    public static string LanguageToString(Language language) => language switch
    {
        Language.ChineseSimplified => "Chinese (Simplified)",
        Language.ChineseTraditional => "Chinese (Traditional)",
        Language.Farsi => "Persian",
        > Language.English and < Language.Farsi => language.ToString(),
        _ => "English [en-US]",
    };

    private static (string Category, string Term) PlaceOf(string id, Language language)
    {
        if (!keyMap.TryGetValue(id, out var place)) keyMap.Add(id, place = Find(id, language));
        return place;
    }

    private static (string Category, string Term) Find(string id, Language language)
    {
        if (Translations.Get(id, language).Length > 0) return ("", id);
        foreach (var category in Translations.Categories)
            if ($"{category}/{id}" is var term && Translations.Get(term, language).Length > 0) return (category, term);
        return ("", id);
    }
}
