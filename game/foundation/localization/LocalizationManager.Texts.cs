using System;
using System.Collections.Generic;
using Engine;

/// <summary>Looks texts up by their ids, alone or within a category.</summary>
public sealed partial class LocalizationManager
{
    private const string EmptyId = "EMPTY";

    // Where each id was found, or that it is called by its bare name; the categories are searched once.
    private static readonly Dictionary<string, (string Category, string Term)> keyMap = new(StringComparer.Ordinal);

    // Each unknown id is told once.
    private static readonly HashSet<string> unknown = [];

    /// <summary>The text of an id; empty when there is none.</summary>
    public static string Get(string? id, Language? overrideLanguage = null)
    {
        if (string.IsNullOrEmpty(id)) id = EmptyId;
        var language = overrideLanguage ?? Language;
        var text = Translations.Get(PlaceOf(id, language).Term, language);
        if (text.Length == 0 && id != EmptyId && unknown.Add(id)) Log.WarningNoContext("There is no text with the id {0}.", id);
        return text.Replace("\\n", "\n", StringComparison.Ordinal);
    }

    /// <summary>The category in which an id was found; empty for those outside of any, and for unknown ones.</summary>
    public static string GetCategory(string? id) => PlaceOf(string.IsNullOrEmpty(id) ? EmptyId : id, Language).Category;

    public static string Get(LocalizationID id) => Locale.Instance.Get(id, Language);
    public static bool GetBool(LocalizationID id) => Locale.Instance.GetBool(id, Language);
    public static Texture? GetTexture(LocalizationID id) => Locale.Instance.GetTexture(id, Language);
    public static AudioClip? GetAudioClip(LocalizationID id) => Locale.Instance.GetAudioClip(id, Language);

    /// <summary>Writes translations of a text, which is added when it is new.</summary>
    public static void AddOrUpdateTerm(string term, IEnumerable<(Language Language, string Text)> translations)
    {
        if (GetCategory(term) is { Length: > 0 } category) term = $"{category}/{term}";
        foreach (var (language, text) in translations) Translations.Set(term, language, text);
    }

    /// <summary>A language as the lists of texts call it.</summary>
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
