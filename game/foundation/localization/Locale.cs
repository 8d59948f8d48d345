/*
 * Keeps one lazily created table whose entries are all empty, so text lookups end at UNAVAILABLE,
 * and typed lookups log an error and return the default. Build, run by the constructor and by
 * Load, sets the sizes and replaces the array and the dictionaries together. Text queries go
 * through GetInternal, while booleans, textures and audio clips come from their own dictionaries
 * through GetFrom.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Engine;

/// <summary>
/// The old text table, indexed by id and language. The table is always empty now and returns "UNAVAILABLE" for every text. Old levels still
/// use it.
/// </summary>
public sealed partial class Locale
{
    /// <summary>
    /// Has type None, so it counts as empty itself, and the type filters below keep its text out of
    /// searches and character sets.
    /// </summary>
    public static readonly Entry UNAVAILABLE = new("UNAVAILABLE", LocalizationType.None);

    private static Locale? instance;

    private Entry[] entries = [];
    private Dictionary<LocalizationID, bool[]> bools = [];
    private Dictionary<LocalizationID, AudioClip?[]> audioClips = [];
    private Dictionary<LocalizationID, Texture?[]> textures = [];
    private int idCount;
    private int languageCount;

    /// <summary>
    /// The callback drops the instance, after which the next access creates a new one.
    /// </summary>
    static Locale() => CleanStart.Register(static () => instance = null);

    private Locale() => Build();

    public static Locale Instance => instance ??= new Locale();

    public static void EnsureExistence() => _ = Instance;

    /// <summary>Rebuilds the old text table, which is always empty now.</summary>
    public static void Load() => Instance.Build();

    public static bool IsLanguageRightToLeft(Language language) => language is Language.Arabic or Language.Farsi;

    public Entry GetInternal(LocalizationID id, Language language)
    {
        var index = (int)id + (int)language * idCount;
        // The cast to uint turns a negative index into a huge one, so a single comparison rejects
        // both ends.
        return (uint)index < (uint)entries.Length && !entries[index].IsEmpty ? entries[index] : UNAVAILABLE;
    }

    public string Get(LocalizationID id, Language language) => GetInternal(id, language).value;
    public LocalizationType GetLocalizationType(LocalizationID id, Language language) => GetInternal(id, language).type;
    public bool GetBool(LocalizationID id, Language language) => GetFrom(bools, id, language);
    public Texture? GetTexture(LocalizationID id, Language language) => GetFrom(textures, id, language);
    public AudioClip? GetAudioClip(LocalizationID id, Language language) => GetFrom(audioClips, id, language);

    /// <summary>Returns the text in every language. The filter is ignored.</summary>
    public IEnumerable<string> GetForAllLanguages(LocalizationID id, LocalizationType filter = LocalizationType.Any) =>
        GetForAllLanguagesInternal(id).Select(static entry => entry.value);

    /// <summary>
    /// Runs lazily and yields one entry per language, in the order of their numbers, with
    /// UNAVAILABLE for the gaps.
    /// </summary>
    public IEnumerable<Entry> GetForAllLanguagesInternal(LocalizationID id)
    {
        for (var language = 0; language < languageCount; language++) yield return GetInternal(id, (Language)language);
    }

    /// <summary>
    /// Case matters, and an empty substring matches every text and caption. Songs are left out
    /// here, unlike in TextsOf.
    /// </summary>
    public IEnumerable<LocalizationID> GetIdentifiersContaining(string subString, Language language)
    {
        for (var id = 0; id < idCount; id++)
            if (GetInternal((LocalizationID)id, language) is { type: LocalizationType.Text or LocalizationType.ClosedCaption } entry
                && entry.value.Contains(subString, StringComparison.Ordinal))
                yield return (LocalizationID)id;
    }

    /// <summary>Returns each character of a language's texts once, for the creation of fonts.</summary>
    public string GetUsedCharacters(Language language) => Distinct(TextsOf(language));

    /// <summary>Returns each character used in any language, and some that are always needed.</summary>
    public string GetUsedCharacters() =>
        Distinct(Enumerable.Range(0, languageCount).SelectMany(language => TextsOf((Language)language)).Append(GetSomeCharacters()));

    /// <summary>
    /// Appended last by GetUsedCharacters, so it provides the whole result while the table is
    /// empty.
    /// </summary>
    public static string GetSomeCharacters() =>
        "abcdefghijklmnopqrstuvwxyzæøåABCDEFGHIJKLMNOPQRSTUVWXYZÆØÅ1234567890,.-_/[](){}?*\"!#¤%&$£@<>\\;:…∞×◀▶▼▲ ";

    private IEnumerable<string> TextsOf(Language language)
    {
        for (var id = 0; id < idCount; id++)
            if (GetInternal((LocalizationID)id, language) is { type: LocalizationType.Text or LocalizationType.ClosedCaption
                or LocalizationType.Song } entry)
                yield return entry.value;
    }

    /// <summary>
    /// Keeps the order of first occurrence: "abca" and "cd" give "abcd".
    /// </summary>
    private static string Distinct(IEnumerable<string> texts)
    {
        var seen = new HashSet<char>();
        var characters = new StringBuilder();
        foreach (var text in texts)
            foreach (var character in text)
                if (seen.Add(character)) characters.Append(character);
        return characters.ToString();
    }

    private void Build()
    {
        bools = [];
        audioClips = [];
        textures = [];
        // The counts serve as block sizes, so the values of both enums must run from 0 without
        // gaps for the index to be right.
        idCount = Enum.GetValues<LocalizationID>().Length;
        languageCount = Enum.GetValues<Language>().Length;
        // The new entries have type None, since a struct array is zeroed without running the
        // constructor. Their value is null, but GetInternal returns UNAVAILABLE in their place.
        entries = new Entry[languageCount * idCount];
    }

    private static T? GetFrom<T>(Dictionary<LocalizationID, T[]> values, LocalizationID id, Language language)
    {
        // Each array is indexed by language number. Without an array for the id, the caller gets
        // false or null.
        if (values.TryGetValue(id, out var byLanguage)) return byLanguage[(int)language];
        LogError("No {0} available for \"{1}\"", typeof(T).Name, id);
        return default;
    }

    /// <summary>An entry of the text table: the value as text, and its type.</summary>
    public readonly struct Entry(string value, LocalizationType type)
    {
        public readonly LocalizationType type = type;
        public readonly string value = value;

        public bool IsEmpty => type == LocalizationType.None;
    }
}
