/*
 * Reads and changes texts in a language source, which is loaded on first use and then kept, as is
 * its list of categories. LocalizationManager takes an empty result as the sign of an unknown
 * term.
 */
using System.Collections.Generic;
using Engine;

/// <summary>The game's translated texts. Missing translations are replaced with the English text.</summary>
internal static class Translations
{
    public const string ResourcePath = "Localization/Texts";

    private static LanguageSource? source;
    private static List<string>? categories;

    static Translations() => CleanStart.Register(static () =>
    {
        source = null;
        categories = null;
    });

    public static IReadOnlyList<string> Categories => categories ??= [.. Source.Categories];

    private static LanguageSource Source => source.OrNull() ?? (source = Resources.Get<LanguageSource>(ResourcePath) ?? Nothing());

    /// <summary>Returns a text, or an empty string if it doesn't exist.</summary>
    public static string Get(string term, Language language)
    {
        var text = Source.Get(term, LocalizationManager.LanguageToString(language));
        // Because of this fallback, a term with only an English text still counts as found in
        // other languages.
        return string.IsNullOrEmpty(text) ? Source.Get(term, LocalizationManager.LanguageToString(Language.English)) ?? "" : text;
    }

    public static void Set(string term, Language language, string text)
    {
        // A new term may bring a new category. This is checked before Set, after which the term
        // would already exist.
        if (!Source.Contains(term)) categories = null;
        Source.Set(term, LocalizationManager.LanguageToString(language), text);
    }

    /// <summary>
    /// The caller stores the empty source, so the warning isn't repeated on each lookup.
    /// </summary>
    private static LanguageSource Nothing()
    {
        Log.WarningNoContext("All texts are empty, because the resource {0} is missing.", ResourcePath);
        return DataAsset.Create<LanguageSource>();
    }
}
