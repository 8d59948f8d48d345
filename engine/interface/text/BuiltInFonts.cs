using System.Collections.Generic;

namespace Engine;

/// <summary>The engine's own fonts: for each writing system, one for body text and one for titles.</summary>
internal static class BuiltInFonts
{
    private static readonly Dictionary<(FontScript, bool), FontAsset> Made = [];

    static BuiltInFonts() => CleanStart.Register(Made.Clear);

    public static FontAsset Get(FontScript script, bool header)
    {
        if (Made.TryGetValue((script, header), out var font) && font.Exists()) return font;
        return Made[(script, header)] = Make(script, header);
    }

    private static FontAsset Make(FontScript script, bool header)
    {
        var name = $"{script} {(header ? "Header" : "Body")}";
        var own = script switch
        {
            FontScript.Arabic => "NotoSansArabic-Regular",
            FontScript.Chinese => "NotoSansSC-Regular",
            FontScript.Japanese => "NotoSansJP-Regular",
            FontScript.Korean => "NotoSansKR-Regular",
            _ => "NotoSans-Regular",
        };
        // The Arabic font's line height has space for all possible diacritics, but the game's texts need less.
        var lineHeight = script == FontScript.Arabic ? 0.8f : 1f;
        if (!header) return new FontAsset(name, own, "NotoSans-Regular") { LineHeight = lineHeight };

        // The heavy title font has no Chinese, Japanese or Korean characters, so the normal fonts are thickened instead.
        return script is FontScript.Chinese or FontScript.Japanese or FontScript.Korean
            ? new FontAsset(name, own, "NotoSans-Regular") { Bold = true }
            : new FontAsset(name, "Rubik-Black", own);
    }
}
