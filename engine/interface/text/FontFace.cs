using System;
using System.Collections.Generic;
using System.IO;
using SkiaSharp;

namespace Engine;

/// <summary>A font file. Only fonts that are delivered with the game are used, so that texts look the same on every computer.</summary>
internal sealed class FontFace
{
    /// <summary>The fonts for characters that the text's own font doesn't contain. Large files come last.</summary>
    private static readonly string[] Fallbacks = ["NotoSans-Regular", "NotoSansArabic-Regular", "NotoSansJP-Regular", "NotoSansKR-Regular",
        "NotoSansSC-Regular"];

    // Opened fonts are kept when the game restarts within the same process, because font files never change.
    private static readonly Dictionary<string, FontFace?> Open = [];
    private static readonly Dictionary<nint, FontFace> ByHandle = [];

    /// <summary>Font size for measuring widths, large enough that rounding to whole pixels doesn't matter.</summary>
    private const float FineSize = 1000f;

    private readonly SKFont probe;
    private readonly SKFont fineProbe;

    private FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        probe = new SKFont(typeface, 1f);
        fineProbe = new SKFont(typeface, FineSize);
        var metrics = probe.Metrics;
        Ascent = -metrics.Ascent;
        Descent = metrics.Descent;
        LineHeight = Ascent + Descent + metrics.Leading;
    }

    public SKTypeface Typeface { get; }

    /// <summary>Height of the font's characters above the baseline, for font size 1.</summary>
    public float Ascent { get; }

    /// <summary>Depth below the baseline, for font size 1.</summary>
    public float Descent { get; }

    public float LineHeight { get; }

    /// <summary>Returns the path of a font file. The files in "interface/fonts" are copied to the program's directory.</summary>
    public static string PathOf(string name) => Path.Combine(AppContext.BaseDirectory, "fonts", name + ".ttf");

    public bool Has(int codePoint) => probe.ContainsGlyph(codePoint);

    /// <summary>Returns the distance from the start of a glyph to the next one, for font size 1.</summary>
    public float Advance(ushort glyph)
    {
        Span<float> width = stackalloc float[1];
        fineProbe.GetGlyphWidths([glyph], width, default);
        return width[0] / FineSize;
    }

    public ushort GlyphOf(int codePoint) => probe.GetGlyph(codePoint);

    public static FontFace? Get(string name)
    {
        if (Open.TryGetValue(name, out var face)) return face;
        var path = PathOf(name);
        if (File.Exists(path) && SKTypeface.FromFile(path) is { } typeface)
        {
            face = new FontFace(typeface);
            ByHandle[typeface.Handle] = face;
        }
        else
        {
            EngineLog.Error($"The font {name} is missing: {path}");
        }

        return Open[name] = face;
    }

    public static FontFace Of(SKTypeface typeface) => ByHandle[typeface.Handle];

    /// <summary>Returns the font file that contains a character: the given font, or else a fallback font.</summary>
    public static FontFace? For(FontAsset font, int codePoint)
    {
        foreach (var name in font.Faces)
            if (Get(name) is { } face && face.Has(codePoint)) return face;
        foreach (var name in Fallbacks)
            if (Get(name) is { } face && face.Has(codePoint)) return face;
        return null;
    }
}
