/*
 * Checks how text is shaped, broken into lines and turned into vertices, in several scripts. Most
 * tests create an element with Write and then ask it for its lines and characters, which works
 * without stepping a frame. What is really drawn is read from the vertices of the canvas batch
 * after a frame, with four vertices for each quad. TextMesh.Builds is a counter shared by all
 * texts, so tests compare it with a value they noted before.
 */
using System;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class TextTests
{
    [Fact]
    public void Arabic_letters_are_joined_and_run_from_right_to_left()
    {
        using var game = new SteppedGame();
        const string sentence = "وجد الفارس 125 مفتاحا في القلعة القديمة";
        // The width is chosen so that the sentence needs exactly two lines; another font size or
        // width would make the checks below meaningless.
        var text = Write(sentence, FontScript.Arabic, 460f);
        Assert.Equal(2, text.LineCount);

        // The first word is at the right end of the first line. The last word is on the second line.
        TextCharacter first = text.GetCharacter(0), last = text.GetCharacter(sentence.Length - 1);
        Assert.Equal((0, 1), (first.Line, last.Line));
        Assert.True(first.BottomLeft.y > last.BottomLeft.y);
        // Characters are numbered in the order of the string, not by their place on the screen.
        // The first one must therefore have the rightmost edge of its line.
        var line = Enumerable.Range(0, sentence.Length).Select(text.GetCharacter).Where(character => character.Line == 0).ToArray();
        Assert.Equal(line.Max(character => character.TopRight.x), first.TopRight.x);

        // Digits are written from left to right in Arabic texts, too.
        var digit = sentence.IndexOf('1', StringComparison.Ordinal);
        Assert.True(text.GetCharacter(digit).BottomLeft.x < text.GetCharacter(digit + 1).BottomLeft.x);
        Assert.True(text.GetCharacter(digit + 1).BottomLeft.x < text.GetCharacter(digit + 2).BottomLeft.x);

        // Joined letters have different shapes than separate ones.
        ShapedText joined = new(), apart = new();
        TextShaper.Shape(joined, "فارس", text.Font!, 40f, null, false);
        TextShaper.Shape(apart, "ف ا ر س", text.Font!, 40f, null, false);
        // Neither alef nor reh joins the letter after it, so the final seen looks the same in both
        // texts. The check relies on the glyphs being stored from left to right, which puts the
        // first letter, feh, at the end of the list: it joins the alef in one text and stands
        // alone in the other.
        Assert.NotEqual(apart.Glyphs[^1].Glyph, joined.Glyphs[^1].Glyph);
        Assert.True(joined.Width < apart.Width);
    }

    [Fact]
    public void Button_symbol_within_text_has_the_same_size_in_every_font()
    {
        using var game = new SteppedGame();
        var text = Write("Find the key\nand press <sprite=button> to open", FontScript.Latin, 600f);
        text.Alignment = Alignment.TopLeft;
        game.StepFrames(1);
        // The whole tag counts as one character, so its index differs from its position in the
        // string and has to be searched for.
        var index = Enumerable.Range(0, text.CharacterCount).First(i => text.GetCharacter(i).Kind == TextCharacterKind.Sprite);
        TextCharacter before = text.GetCharacter(index - 1), sprite = text.GetCharacter(index), after = text.GetCharacter(index + 1);
        Assert.Equal(1, sprite.Line);
        Assert.Equal(1f, sprite.Scale);
        // The symbol touches the boxes of both neighbours, without a gap or an overlap. The check
        // after these two shows that it is square.
        Assert.Equal(before.TopRight.x, sprite.BottomLeft.x, 2);
        Assert.Equal(after.BottomLeft.x, sprite.TopRight.x, 2);
        Assert.Equal(sprite.TopRight.y - sprite.BottomLeft.y, sprite.TopRight.x - sprite.BottomLeft.x, 2);
        // The y axis points up and the text starts at the top of its area. The symbol may not
        // reach below the text's own height, nor begin more than 5 units above the bottom of the
        // character before it.
        Assert.InRange(sprite.BottomLeft.y, text.Area.Rect.YMax - text.PreferredHeight, before.BottomLeft.y + 5f);

        // The fonts of other scripts need more space above their letters, but this must not change the size of icons.
        var arabic = Write("<sprite=button> اضغط", FontScript.Arabic, 600f);
        var (size, other) = (sprite.TopRight - sprite.BottomLeft, arabic.GetCharacter(0).TopRight - arabic.GetCharacter(0).BottomLeft);
        Assert.Equal(size.x, other.x, 3);
        Assert.Equal(size.y, other.y, 3);
    }

    /// <summary>
    /// At a width of 250 and a font size of 40, six full-width letters fit into a line. The
    /// Japanese and Chinese sentences have 16 characters and can break between them, which gives
    /// lines of 6, 6 and 4. English breaks only at the space, and an empty line counts as a line.
    /// </summary>
    [Theory]
    [InlineData(FontScript.Japanese, "古い時計塔の扉を開けてください。", 3)]
    [InlineData(FontScript.Chinese, "请打开旧钟楼的大门再继续前进吧。", 3)]
    [InlineData(FontScript.Latin, "Honeybees everywhere", 2)]
    [InlineData(FontScript.Latin, "One\nTwo\n\nFour", 4)]
    public void Text_lines_break_only_where_the_language_allows_it(FontScript script, string sentence, int lines)
    {
        using var game = new SteppedGame();
        Assert.Equal(lines, Write(sentence, script, 250f).LineCount);
    }

    /// <summary>
    /// Japanese sentences are separated by a space that is as wide as a letter. It must take no room at the end of a line.
    /// </summary>
    [Fact]
    public void Full_width_space_at_the_end_of_a_Japanese_line_takes_up_no_width()
    {
        using var game = new SteppedGame();
        const string first = "もう一度始めますか？", second = "ここまでです。";
        var alone = Write(first, FontScript.Japanese, 2000f);
        game.StepFrames(1);
        var width = alone.PreferredWidth;
        // Leaves half a unit for rounding, far less than the 40 units that the space would need.
        // The second sentence must therefore start on a new line.
        var text = Write($"{first}\u3000{second}", FontScript.Japanese, width + 0.5f);
        game.StepFrames(1);
        // The space has the index first.Length, so the second sentence begins one after it.
        Assert.Equal((2, 0, 1), (text.LineCount, text.GetCharacter(first.Length - 1).Line, text.GetCharacter(first.Length + 1).Line));
        text.Alignment = Alignment.Top;
        game.StepFrames(1);
        var middle = (text.GetCharacter(0).BottomLeft.x + text.GetCharacter(first.Length - 1).TopRight.x) * 0.5f;
        // If the space counted towards the centred line, the letters would be about 20 units left
        // of the middle.
        Assert.Equal(text.Area.Rect.Center.x, middle, 0);

        var line = Write($"{first}\u3000{second}", FontScript.Japanese, 2000f);
        game.StepFrames(1);
        // Within a line, the same space keeps its full width, which equals the font size.
        Assert.Equal(40f, line.GetCharacter(first.Length + 1).BottomLeft.x - line.GetCharacter(first.Length - 1).TopRight.x, 0);
    }

    [Fact]
    public void Line_breaks_and_tabs_are_not_drawn_as_letters()
    {
        using var game = new SteppedGame();
        var text = Write("One\nTwo\r\n\tThree", FontScript.Latin, 600f);
        // The text has a canvas of its own, so the batch holds nothing else. If the four control
        // characters were drawn, there would be 60 vertices.
        game.StepFrames(1);
        // Eleven letters with four vertices each.
        Assert.Equal(44, Canvases.RootOf(text.Transform)!.Batch.Vertices.Length);
    }

    [Fact]
    public void Text_with_invalid_characters_or_tags_causes_no_error()
    {
        using var game = new SteppedGame();
        // Covers empty text, halves of surrogate pairs, unfinished and nested tags, invisible and
        // direction characters, mixed directions and a word that is far too long for its line.
        string[] damaged =
        [
            "", "\n", "\0", "\ud83d", "a\ude00b", "<sprite=", "<sprite=>", "<<sprite=\"x\">>", "\uFFFC<sprite=a>", "\u202Eabc",
            "\u200B\u200D\u0301", "\u2028x",
            "👨‍👩‍👧 ไทย", "Hello שלום 123 العربية (end", new string('W', 300),
        ];
        var canvas = Page.Canvas();
        // Widths of zero and below leave no room for even one letter, but breaking the lines must
        // still come to an end.
        foreach (var width in new[] { 300f, 0f, -50f })
        foreach (var words in damaged)
        {
            var text = Write(words, FontScript.Korean, width, canvas);
            game.StepFrames(1);
            for (var i = 0; i < text.CharacterCount; i++) Assert.InRange(text.GetCharacter(i).Line, 0, text.LineCount);
        }

        // The log is checked once at the end, so it covers the errors of all combinations.
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Korean_words_are_not_split_at_the_end_of_a_line()
    {
        using var game = new SteppedGame();
        const string sentence = "변경 사항은 <b> 15초 안에 되돌릴 수 있습니다";
        var text = Write(sentence, FontScript.Korean, 250f);
        // The tag <b> is not interpreted but stays as plain text. This equality also allows the
        // loop below to use the same index for characters and string.
        Assert.Equal(sentence.Length, text.CharacterCount);
        Assert.InRange(text.LineCount, 3, 5);
        // Wherever two neighbouring characters are on different lines, the first of them must be a
        // space.
        for (var i = 1; i < sentence.Length; i++)
            if (text.GetCharacter(i).Line != text.GetCharacter(i - 1).Line) Assert.Equal(' ', sentence[i - 1]);
    }

    [Fact]
    public void Fonts_for_every_script_contain_its_special_characters()
    {
        using var game = new SteppedGame();
        (FontScript Script, string Letters)[] samples =
        [
            (FontScript.Latin, "ÆØÅæøå ÄÖÜß ÀÉÈÊÇŒ ¿Ñ¡ ĄĆĘŁŃÓŚŹŻ ĞİŞğış"), (FontScript.Cyrillic, "ЁЙЪЫЭ ҐЄІЇ"),
            (FontScript.Arabic, "ابتث پچژگ ،؛؟ ١٢٣ ۴۵۶"),
            (FontScript.Chinese, "简体 繁體 門"), (FontScript.Japanese, "ひらがな カタカナ 漢字"), (FontScript.Korean, "한국어 쀍"),
        ];
        foreach (var (script, letters) in samples)
        foreach (var font in new[] { FontAsset.Body(script), FontAsset.Header(script) })
        {
            var shaped = new ShapedText();
            TextShaper.Shape(shaped, letters + "∞×←→↑↓ 1920×1080", font, 30f, null, false);
            // Glyph 0 is what a font shows for a character that it does not contain.
            Assert.DoesNotContain(shaped.Glyphs, glyph => glyph.Glyph == 0);
        }
    }

    [Fact]
    public void Text_without_a_font_draws_nothing()
    {
        using var game = new SteppedGame();
        var canvas = Page.Canvas();
        var bare = Page.Rect(canvas).Object.Add<TextElement>();
        bare.Text = "Nothing";
        game.StepFrames(1);
        Assert.True(canvas.Batch.Vertices.IsEmpty);
        // The missing font must not cause an error during measuring either.
        Assert.Equal(0f, bare.PreferredWidth);

        var texts = Enumerable.Range(0, 5).Select(_ => Write("Text", FontScript.Latin, 300f, canvas)).ToArray();
        // Lets all five texts finish building before the counter is noted.
        game.StepFrames(2);
        var builds = TextMesh.Builds;
        texts[2].Text = "Another";
        texts[3].Color = Color.Red;
        texts[4].Area.AnchoredPosition = new Vector2(30f, 30f);
        game.StepFrames(2);
        // Only the new words need a new mesh. Changing the colour or the position must not rebuild
        // anything.
        Assert.Equal(builds + 1, TextMesh.Builds);
    }

    [Fact]
    public void Text_shadow_and_outline_are_drawn_behind_the_letters()
    {
        using var game = new SteppedGame();
        var canvas = Page.Canvas();
        var text = Write("Ab", FontScript.Latin, 300f, canvas);
        text.Color = Color.Yellow;
        var look = new Material();
        look.SetFloat("_OutlineWidth", 0.1f);
        look.SetColor("_OutlineColor", Color.Red);
        look.SetColor("_ShadowColor", Color.Blue.WithAlpha(0.5f));
        text.Material = look;
        game.StepFrames(1);
        // All vertices of a quad belong to one letter in one layer, so the first one is enough to
        // tell its colour.
        var colors = canvas.Batch.Vertices.ToArray().Chunk(4).Select(quad => quad[0].Color).ToArray();
        Color32 shadow = Color.Blue.WithAlpha(0.5f), outline = Color.Red, letters = Color.Yellow;
        // Quads are drawn in the order of the batch: two letters for the shadow, then two for the
        // outline, then the letters themselves on top.
        Assert.Equal([shadow, shadow, outline, outline, letters, letters], colors);

        // The outlines of "A" and "b" reach into the gap between the two words, so the gap must become wider.
        text.Text = "A b";
        var gap = text.GetCharacter(1);
        var outlined = gap.TopRight.x - gap.BottomLeft.x;
        // The material is already in use, so the text must notice the change without being given
        // the material again.
        look.SetFloat("_OutlineWidth", 0f);
        gap = text.GetCharacter(1);
        // An outline of 0.1 adds a tenth of the font size on both sides of the gap: 40 × 0.2 = 8
        // units.
        Assert.Equal(gap.TopRight.x - gap.BottomLeft.x + text.FontSize * 0.2f, outlined, 2);
        text.Text = "Ab";
        text.RebuildNow();
        game.StepFrames(1);
        // Without an outline, only shadow and letters remain: 2 layers × 2 letters × 4 vertices.
        Assert.Equal(16, canvas.Batch.Vertices.Length);
    }

    [Fact]
    public void Letters_are_redrawn_at_a_new_size_only_after_the_text_stops_growing()
    {
        using var game = new SteppedGame();
        var text = Write("Grow", FontScript.Latin, 300f);
        game.StepFrames(2);
        var builds = TextMesh.Builds;
        for (var i = 1; i <= 10; i++)
        {
            // Grows in every frame, from 1.05 to 1.5 times the size. Rebuilding each time would be
            // costly, so the old mesh is only scaled.
            text.Transform.LocalScale = Vector3.One * (1f + i * 0.05f);
            game.StepFrames(1);
        }

        Assert.Equal(builds, TextMesh.Builds);
        game.StepFrames(5);
        // Once the size has been steady for a few frames, a single rebuild makes the letters sharp
        // again.
        Assert.Equal(builds + 1, TextMesh.Builds);
    }

    /// <summary>
    /// Creates a text of size 40 in the body font of the script. Without a canvas, it gets a new
    /// one, so tests that count the vertices of several texts must pass a shared canvas.
    /// </summary>
    private static TextElement Write(string sentence, FontScript script, float width, Canvas? canvas = null)
    {
        var text = Page.Rect(canvas ?? Page.Canvas(), 0f, 0f, width, 200f).Object.Add<TextElement>();
        text.Font = FontAsset.Body(script);
        text.FontSize = 40f;
        text.Text = sentence;
        return text;
    }
}
