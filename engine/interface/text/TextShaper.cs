using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;
using Topten.RichTextKit;

namespace Engine;

/// <summary>
/// Converts a text to lines of glyphs. Joins and orders the letters of all writing systems, breaks lines according to the language's rules,
/// and finds a font for each character.
/// </summary>
internal sealed class TextShaper : FontMapper, ICharacterMatcher
{
    private const string SpriteTag = "<sprite=";

    /// <summary>Represents a sprite in the text. Its glyph is never drawn.</summary>
    private const int ObjectMark = 0xFFFC;

    private const char WideBlank = '\u3000';

    private const char FirstSyllable = '\uAC00';
    private const char LastSyllable = '\uD7A3';

    /// <summary>Invisible character that prevents a line break.</summary>
    private const char Joiner = '\u2060';

    /// <summary>Line index that marks inserted joiners, because they aren't characters of the original text.</summary>
    private const int Nowhere = -1;

    private static readonly TextShaper Shared = new();

    private readonly TextBlock block;
    private readonly List<string> spriteNames = [];
    private readonly Dictionary<float, Style> styles = [];
    private FontAsset font = null!;
    private FontFace face = null!;
    private bool hasJoiners;

    // The style of spaces. Null if they have the font's normal width.
    private Style? gap;

    private TextShaper()
    {
        // Replaces the text library's default font mapper and character matcher for the whole process. Otherwise the library would use
        // fonts of the operating system.
        Default = this;
        FontFallback.CharacterMatcher = this;
        block = new TextBlock { FontMapper = this, Alignment = TextAlignment.Left };
    }

    /// <summary>
    /// Lays out a text. Without a width, lines are broken only at line feeds. Spaces are widened by the outline, which would otherwise
    /// narrow the gaps between words.
    /// </summary>
    public static void Shape(ShapedText result, string text, FontAsset font, float size, float? width, bool rightToLeft, float outline = 0f)
    {
        result.Clear();
        if (font.Faces.Count == 0 || FontFace.Get(font.Faces[0]) is not { } face) return;
        Shared.Run(result, text, font, face, size, width, rightToLeft, outline);
    }

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => face.Typeface;

    public SKTypeface? MatchCharacter(string familyName, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character) =>
        FontFace.For(font, character)?.Typeface;

    private void Run(ShapedText result, string text, FontAsset asset, FontFace first, float size, float? width, bool rightToLeft,
        float outline)
    {
        font = asset;
        face = first;
        result.Ascent = first.Ascent * size;
        result.Descent = first.Descent * size;
        result.LineHeight = first.LineHeight * size * asset.LineHeight;
        if (text.Length == 0) return;

        block.Clear();
        block.BaseDirection = rightToLeft ? TextDirection.RTL : TextDirection.Auto;
        block.MaxWidth = width is { } limit ? MathF.Max(limit, size) : null;
        spriteNames.Clear();
        hasJoiners = false;
        gap = outline > 0f ? new Style { FontSize = size, LetterSpacing = outline * 2f } : null;
        AddText(text, size);
        block.Layout();
        CollectLines(result);
        CollectCharacters(result);
    }

    private void AddText(string text, float size)
    {
        if (!styles.TryGetValue(size, out var style))
        {
            // Limits the size of the cache, because a font size that changes in every frame adds an entry each time.
            if (styles.Count > 100) styles.Clear();
            styles[size] = style = new Style { FontSize = size };
        }

        var rest = text.AsSpan();
        while (true)
        {
            var start = rest.IndexOf(SpriteTag, StringComparison.Ordinal);
            var length = start < 0 ? -1 : rest[start..].IndexOf('>');
            if (length < 0) break;
            if (start > 0) AddWords(rest[..start], style);
            spriteNames.Add(rest.Slice(start + SpriteTag.Length, length - SpriteTag.Length).Trim('"').ToString());
            block.AddText("\uFFFC", SpriteStyle(spriteNames[^1], size));
            rest = rest[(start + length + 1)..];
        }

        if (rest.Length > 0) AddWords(rest, style);
    }

    /// <summary>
    /// Adds a text to the layout. Korean lines must only break between words, but the text library would break them between any two
    /// syllables.
    /// </summary>
    private void AddWords(ReadOnlySpan<char> words, Style style)
    {
        if (words.Contains(WideBlank))
        {
            // Wide spaces are replaced by normal ones with additional width, because the text library lets only normal spaces extend beyond
            // the end of a line.
            foreach (var range in words.Split(WideBlank))
            {
                if (range.Start.Value > 0) block.AddText(" ", WideGap(style.FontSize));
                if (!words[range].IsEmpty) AddWords(words[range], style);
            }

            return;
        }

        if (gap is not null && !ReferenceEquals(style, gap) && words.Contains(' '))
        {
            foreach (var range in words.Split(' '))
            {
                if (range.Start.Value > 0) block.AddText(" ", gap);
                if (!words[range].IsEmpty) AddWords(words[range], style);
            }

            return;
        }

        if (words.IndexOfAnyInRange(FirstSyllable, LastSyllable) < 0)
        {
            block.AddText(words, style);
            return;
        }

        hasJoiners = true;
        var joined = new StringBuilder(words.Length * 2);
        for (var i = 0; i < words.Length; i++)
        {
            if (i > 0 && char.IsLetterOrDigit(words[i - 1]) && char.IsLetterOrDigit(words[i])
                && (IsKorean(words[i - 1]) || IsKorean(words[i])))
                joined.Append(Joiner);
            joined.Append(words[i]);
        }

        block.AddText(joined.ToString(), style);
    }

    private static bool IsKorean(char letter) => letter is >= FirstSyllable and <= LastSyllable;

    /// <summary>Returns a style that makes a normal space as wide as the one between Japanese sentences.</summary>
    private Style WideGap(float size)
    {
        var wide = FontFace.For(font, WideBlank) is { } drawn ? drawn.Advance(drawn.GlyphOf(WideBlank)) : 1f;
        return new Style { FontSize = size, LetterSpacing = (wide - face.Advance(face.GlyphOf(' '))) * size + (gap?.LetterSpacing ?? 0f) };
    }

    /// <summary>
    /// Returns a style for the placeholder character of a sprite. Its letter spacing makes the character as wide as the sprite.
    /// </summary>
    private Style SpriteStyle(string name, float size)
    {
        var drawn = FontFace.For(font, ObjectMark) ?? face;
        var advance = drawn.Advance(drawn.GlyphOf(ObjectMark)) * size;
        return new Style { FontSize = size, LetterSpacing = SpriteWidth(Find(name), size) - advance };
    }

    private Sprite? Find(string name)
    {
        foreach (var sprite in font.Sprites)
            if (sprite.Exists() && string.Equals(sprite.Name, name, StringComparison.OrdinalIgnoreCase)) return sprite;
        return null;
    }

    /// <summary>Returns the width of a sprite. An unknown sprite leaves a square gap.</summary>
    private static float SpriteWidth(Sprite? sprite, float size) =>
        TextFrame.PictureHeight * size * (sprite is { Area.height: > 0f } ? sprite.Area.width / sprite.Area.height : 1f);

    private void CollectLines(ShapedText result)
    {
        for (var lineIndex = 0; lineIndex < block.Lines.Count; lineIndex++)
        {
            var line = block.Lines[lineIndex];
            var baseline = line.YCoord + line.BaseLine;
            foreach (var run in line.Runs)
            {
                if (run.RunKind == FontRunKind.Ellipsis) continue;
                // The placeholder character of a sprite isn't drawn.
                if (run.Length > 0 && run.CodePoints[0] == ObjectMark) continue;
                var runFace = FontFace.Of(run.Typeface);
                for (var i = 0; i < run.Glyphs.Length; i++)
                {
                    if (IsControl(run.CodePoints[run.Clusters[i] - run.Start])) continue;
                    var position = run.GlyphPositions[i];
                    result.Glyphs.Add(new ShapedGlyph(runFace, run.Glyphs[i], position.X, position.Y - baseline, lineIndex));
                }
            }

            result.LineWidths.Add(line.Width);
            result.Width = MathF.Max(result.Width, line.Width);
        }

        result.Height = result.LineWidths.Count * result.LineHeight;
    }

    /// <summary>Stores the position of each character in reading order, because the text library may return them in visual order.</summary>
    private void CollectCharacters(ShapedText result)
    {
        CollectionsMarshal.SetCount(result.Characters, block.Length);
        CollectionsMarshal.AsSpan(result.Characters).Clear();
        foreach (var run in block.FontRuns)
        {
            var line = IndexOf(run.Line);
            for (var i = 0; i < run.Length; i++)
            {
                float a = run.GetXCoordOfCodePointIndex(run.Start + i), b = run.GetXCoordOfCodePointIndex(run.Start + i + 1);
                var isJoiner = hasJoiners && run.CodePoints[i] == Joiner;
                result.Characters[run.Start + i] = new ShapedCharacter(MathF.Min(a, b), MathF.Max(a, b), isJoiner
                    ? Nowhere : line, null, run.CodePoints[i] == ObjectMark);
            }
        }

        if (hasJoiners) result.Characters.RemoveAll(static character => character.Line == Nowhere);
        var sprites = 0;
        for (var i = 0; i < result.Characters.Count && sprites < spriteNames.Count; i++)
            if (result.Characters[i].IsSprite) result.Characters[i] = result.Characters[i] with { Sprite = Find(spriteNames[sprites++]) };
    }

    /// <summary>Whether a character is a line feed, a tab or another control character, for which fonts would draw a box.</summary>
    private static bool IsControl(int codePoint) => codePoint is < ' ' or (>= 0x7F and < 0xA0) or 0x2028 or 0x2029;

    private int IndexOf(TextLine line)
    {
        for (var i = 0; i < block.Lines.Count; i++)
            if (ReferenceEquals(block.Lines[i], line)) return i;
        return 0;
    }
}
