using System.Collections.Generic;

namespace Engine;

/// <summary>One set of fonts for each script, with a font for running text and one for titles.</summary>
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
        return script switch
        {
            FontScript.Arabic => new FontAsset(name, header ? "NotoSansArabic-Bold" : "NotoSansArabic-Regular", header ? "NotoSans-Bold" : "NotoSans-Regular"),
            FontScript.Chinese => new FontAsset(name, "NotoSansSC-Regular") { Bold = header },
            FontScript.Japanese => new FontAsset(name, "NotoSansJP-Regular") { Bold = header },
            FontScript.Korean => new FontAsset(name, "NotoSansKR-Regular") { Bold = header },
            _ => new FontAsset(name, header ? "NotoSans-Bold" : "NotoSans-Regular"),
        };
    }
}
