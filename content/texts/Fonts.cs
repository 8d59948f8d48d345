/*
 * Builds the lookup from language to font and the bundles it points to. Add calls Pack once for
 * each script, puts the returned maps into one asset and registers it in the workshop's resources.
 * Pack stores fonts and materials under names made of the script and a type or style, and its map
 * refers to them by the same names, so both sides must change together.
 */
using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Creates the fonts of all languages. Each script has its own bundle, which is loaded only when a language needs it.</summary>
public static class Fonts
{
    /// <summary>
    /// Colour of the outlines and base of the shadows, so a change here affects each style that
    /// gets a material.
    /// </summary>
    private static readonly Color Ink = new(0.13f, 0.1f, 0.12f);

    public static void Add(Workshop workshop)
    {
        var fonts = DataAsset.Create<LanguageToFonts>();
        fonts.defaultFont = Pack(workshop, FontScript.Latin, Language.English);
        fonts.languages =
        [
            Pack(workshop, FontScript.Cyrillic, Language.Russian),
            Pack(workshop, FontScript.Arabic, Language.Arabic),
            Pack(workshop, FontScript.Chinese, Language.ChineseSimplified),
            Pack(workshop, FontScript.Japanese, Language.Japanese),
            Pack(workshop, FontScript.Korean, Language.Korean),
        ];
        workshop.Resources.Add(nameof(LanguageToFonts), fonts);
    }

    /// <summary>
    /// A language that isn't listed gets the Latin script, even one added to the enum later;
    /// nothing throws here. TextRooms also picks its measuring font by this result.
    /// </summary>
    public static FontScript ScriptOf(Language language) => language switch
    {
        Language.Russian or Language.Ukrainian => FontScript.Cyrillic,
        Language.Arabic or Language.Farsi => FontScript.Arabic,
        Language.ChineseSimplified or Language.ChineseTraditional => FontScript.Chinese,
        Language.Japanese => FontScript.Japanese,
        Language.Korean => FontScript.Korean,
        _ => FontScript.Latin,
    };

    private static LanguageMap Pack(Workshop workshop, FontScript script, Language language)
    {
        var bundle = workshop.Bundle($"fonts-{script}");
        var types = Enum.GetValues<TextType>();
        var styles = Enum.GetValues<TextStyle>();
        foreach (var type in types)
            bundle.Add($"{script}{type}", type == TextType.Header ? FontAsset.Header(script) : FontAsset.Body(script));
        // The default style gets no material; its entries in the map carry an empty material name
        // instead.
        foreach (var style in styles)
            if (style != TextStyle.Default) bundle.Add($"{script}{style}", Look(style));

        var map = new LanguageMap
        {
            language = language, bundleMapping = workshop.MappingOf(bundle), fonts = new LanguageMap.Font[types.Length * styles.Length]
        };
        for (var i = 0; i < map.fonts.Length; i++)
        {
            // Splits the flat index into a pair, with the style changing fastest. With 4 styles, i
            // = 6 gives type 6 / 4 = 1 and style 6 % 4 = 2.
            var (type, style) = (types[i / styles.Length], styles[i % styles.Length]);
            map.fonts[i] = new LanguageMap.Font
            {
                type = type, style = style, fontName = $"{script}{type}",
                materialName = style == TextStyle.Default ? "" : $"{script}{style}"
            };
        }

        return map;
    }

    private static Material Look(TextStyle style)
    {
        var look = new Material("Interface/Plain");
        if (style is TextStyle.Outline or TextStyle.LargeOutline)
        {
            look.SetFloat("_OutlineWidth", style == TextStyle.Outline ? 0.08f : 0.1f);
            look.SetColor("_OutlineColor", Ink);
            // Outlined text has a dark shadow, so that it is readable in front of bright roofs.
            look.SetVector("_ShadowOffset", new Vector4(0f, -0.03f));
            // Going 40% of the way to black multiplies each channel by 0.6, so Ink's red of 0.13
            // becomes 0.078.
            look.SetColor("_ShadowColor", Color.Lerp(Ink, Color.Black, 0.4f).WithAlpha(0.85f));
            look.SetFloat("_ShadowSoftness", 0.16f);
            return look;
        }

        // Menu text has a small shadow, because it is printed on card. Other text seems to float, so its shadow is larger.
        var isMenu = style == TextStyle.UI;
        // Styles other than UI and the two outlined ones take the larger shadow, including one
        // added later.
        look.SetVector("_ShadowOffset", isMenu ? new Vector4(0.02f, -0.03f) : new Vector4(0.04f, -0.06f));
        look.SetColor("_ShadowColor", Ink.WithAlpha(isMenu ? 0.35f : 0.6f));
        look.SetFloat("_ShadowSoftness", isMenu ? 0.03f : 0.08f);
        return look;
    }
}
