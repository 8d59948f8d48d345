/*
 * Holds the wordings of one text under its id and picks one by language. The required properties
 * force each initializer to assign all languages, but the compiler can't see whether a string is
 * blank. In therefore checks the wording it has picked before returning it, so callers get a text
 * with visible content or an exception.
 */
using System;
using System.IO;

namespace Vimbrel.Content;

/// <summary>One text in all languages. Whoever forgets one is told by the compiler.</summary>
public sealed class Text(string id)
{
    public string Id { get; } = id;

    public required string English { get; init; }
    public required string Danish { get; init; }
    public required string French { get; init; }
    public required string Italian { get; init; }
    public required string German { get; init; }
    public required string Spanish { get; init; }
    public required string Portuguese { get; init; }
    public required string Polish { get; init; }
    public required string Turkish { get; init; }
    public required string Indonesian { get; init; }
    public required string Malay { get; init; }
    public required string Russian { get; init; }
    public required string Ukrainian { get; init; }
    public required string Arabic { get; init; }
    public required string Farsi { get; init; }
    public required string Japanese { get; init; }
    public required string Korean { get; init; }
    public required string ChineseSimplified { get; init; }
    public required string ChineseTraditional { get; init; }

    /// <summary>The text in one language; an empty one stops the build.</summary>
    public string In(Language language)
    {
        // A new language needs a property and an arm here. Without the arm, its enum value reaches
        // the last case and throws, since there is no fallback to English.
        var text = language switch
        {
            Language.English => English,
            Language.Danish => Danish,
            Language.French => French,
            Language.Italian => Italian,
            Language.German => German,
            Language.Spanish => Spanish,
            Language.Arabic => Arabic,
            Language.Japanese => Japanese,
            Language.Korean => Korean,
            Language.Polish => Polish,
            Language.Portuguese => Portuguese,
            Language.Russian => Russian,
            Language.ChineseSimplified => ChineseSimplified,
            Language.ChineseTraditional => ChineseTraditional,
            Language.Turkish => Turkish,
            Language.Ukrainian => Ukrainian,
            Language.Indonesian => Indonesian,
            Language.Malay => Malay,
            Language.Farsi => Farsi,
            _ => throw new ArgumentOutOfRangeException(nameof(language)),
        };
        // Tests only the requested language, so a blank wording stays unnoticed until In is called
        // for it. Null and strings of nothing but spaces count as empty too. The id and language
        // in the message show which entry to fill in.
        return string.IsNullOrWhiteSpace(text) ? throw new InvalidDataException($"The text {Id} is empty in {language}. Write it in content/texts.") : text;
    }
}
