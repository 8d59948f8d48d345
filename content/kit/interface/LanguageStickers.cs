using System;
using Engine;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>Draws a sticker for each language, with a letter that is typical of the language or at least of its script.</summary>
internal static class LanguageStickers
{
    public static void Add(PictureSheet sheet)
    {
        Color[] colors = [Cream, Gold, new(0.55f, 0.76f, 0.80f), Rose, new(0.62f, 0.78f, 0.52f), Tin];
        foreach (var language in Enum.GetValues<Language>())
        {
            var (letter, font) = LetterOf(language);
            sheet.Add($"Stickers/{language}", p => p
                .Layer(p.Bar(-0.62f, -0.80f, 0.62f, 0.80f, 0.10f), colors[(int)language % colors.Length], 0.03f, isFolded: false)
                .Word(letter, 0f, 0f, 1.05f, Ink, font));
        }
    }

    private static (string Letter, string Font) LetterOf(Language language) => language switch
    {
        Language.Danish => ("Ø", Heavy),
        Language.French => ("Ç", Heavy),
        Language.Italian => ("È", Heavy),
        Language.German => ("ß", Heavy),
        Language.Spanish => ("Ñ", Heavy),
        Language.Arabic => ("ع", "NotoSansArabic-Regular"),
        Language.Japanese => ("あ", "NotoSansJP-Regular"),
        Language.Korean => ("한", "NotoSansKR-Regular"),
        Language.Polish => ("Ł", Heavy),
        Language.Portuguese => ("Ã", Heavy),
        Language.Russian => ("Я", Heavy),
        Language.ChineseSimplified => ("马", "NotoSansSC-Regular"),
        Language.ChineseTraditional => ("馬", "NotoSansSC-Regular"),
        Language.Turkish => ("Ğ", Heavy),
        Language.Ukrainian => ("Ї", Heavy),
        Language.Indonesian => ("I", Heavy),
        Language.Malay => ("M", Heavy),
        Language.Farsi => ("پ", "NotoSansArabic-Regular"),
        _ => ("A", Heavy),
    };
}
