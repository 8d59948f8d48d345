/*
 * Builds a dictionary from each language to its font map on first use, and answers font requests
 * from it. Languages with the same script share a map, and those without a match get the default.
 */
using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

/// <summary>Assigns fonts to the game's languages.</summary>
public sealed class LanguageToFonts : DataAsset
{
    /// <summary>The fonts of all languages without their own.</summary>
    public LanguageMap defaultFont = new();

    public LanguageMap[] languages = [];

    /// <summary>
    /// Kept after the first read of LanguageMaps, so entries put into the array later have no
    /// effect on it.
    /// </summary>
    private Dictionary<Language, LanguageMap>? languageMaps;

    public IReadOnlyDictionary<Language, LanguageMap> LanguageMaps
    {
        get
        {
            if (languageMaps is not null) return languageMaps;
            languageMaps = [];
            // The last match wins: with entries for Russian and then Ukrainian, both languages get
            // the Ukrainian one.
            foreach (var language in Enum.GetValues<Language>())
                languageMaps[language] = Array.FindLast(languages, map => IsSameLanguage(map.language, language)) ?? defaultFont;
            return languageMaps;
        }
    }

    /// <summary>Returns whether two languages use the same script and therefore the same fonts.</summary>
    public static bool IsSameLanguage(Language first, Language second) => ScriptOf(first) == ScriptOf(second);

    public Task LoadBundleMapping(Language language) => LanguageMaps[language].LoadBundleMapping();
    public Task<(FontAsset Font, Material? Material)> GetFont(Language language, TextType type, TextStyle style) =>
        LanguageMaps[language].GetFont(type, style);

    private static Language ScriptOf(Language language) => language switch
    {
        Language.ChineseTraditional => Language.ChineseSimplified,
        Language.Ukrainian => Language.Russian,
        Language.Farsi => Language.Arabic,
        _ => language,
    };
}
