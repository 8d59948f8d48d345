using System;
using System.Collections.Generic;
using System.IO;
using SkiaSharp;

namespace Engine;

/// <summary>One font file. Only the fonts that come with the game are ever asked, so every machine draws the same.</summary>
internal sealed class FontFace
{
    /// <summary>Where a character is looked for when the text's own fonts lack it; the large files come last.</summary>
    private static readonly string[] Fallbacks = ["NotoSans-Regular", "NotoSansArabic-Regular", "NotoSansJP-Regular", "NotoSansKR-Regular",
        "NotoSansSC-Regular"];

    // Font files never change, so they stay open from one game to the next.
    private static readonly Dictionary<string, FontFace?> Open = [];
    private static readonly Dictionary<nint, FontFace> ByHandle = [];

    /// <summary>So large that widths are not rounded to whole pixels.</summary>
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

    /// <summary>Above the baseline, for size 1.</summary>
    public float Ascent { get; }

    /// <summary>Below the baseline, for size 1.</summary>
    public float Descent { get; }

    public float LineHeight { get; }

    /// <summary>Where the file of a font lies; those in "interface/fonts" travel beside the program.</summary>
    public static string PathOf(string name) => Path.Combine(AppContext.BaseDirectory, "fonts", name + ".ttf");

    public bool Has(int codePoint) => probe.ContainsGlyph(codePoint);

    /// <summary>How far a glyph moves the pen, for size 1.</summary>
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

    /// <summary>The face of a font that has a character, else any that has it.</summary>
    public static FontFace? For(FontAsset font, int codePoint)
    {
        foreach (var name in font.Faces)
            if (Get(name) is { } face && face.Has(codePoint)) return face;
        foreach (var name in Fallbacks)
            if (Get(name) is { } face && face.Has(codePoint)) return face;
        return null;
    }
}
