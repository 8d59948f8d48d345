/*
 * Builds a complete sample settings screen in code, so that a test can draw it and measure its
 * title. The constructor does all the work, from back to front: sky, hills, shadow, paper, title,
 * rows and sentence. Each surface except the sky goes through Sheet, which tints one of the two
 * sprites that Card computes. Each text goes through Write, which picks the font for the script.
 * Afterwards, callers use Title to find the area to measure.
 */
using System;
using Vimbrel.Tests.Kit;

namespace Engine.Tests;

/// <summary>A settings page that looks like folded card, with the same rows in every language.</summary>
internal sealed class MenuPage
{
    private static readonly Color Ink = new(0.17f, 0.13f, 0.2f);
    private static readonly Color Red = new(0.78f, 0.22f, 0.2f);
    private readonly FontScript script;
    /// <summary>
    /// With a slope of 1, the opacity rises from 0 to 1 within a single texel, which gives a crisp
    /// edge.
    /// </summary>
    private readonly Sprite card = Card(1f);
    /// <summary>
    /// With a slope of 0.025, the opacity needs 40 texels to reach 1, which gives the blurred edge
    /// of a shadow.
    /// </summary>
    private readonly Sprite soft = Card(0.025f);

    public MenuPage(FontScript script, string title, string sentence, params string[] rows)
    {
        // Must be set before any text is created, because Write and Row read it.
        this.script = script;
        var canvas = Page.Canvas();
        Fill(canvas, "Sky", new Color(0.33f, 0.5f, 0.56f));
        Hill(canvas, 620f, new Color(0.28f, 0.42f, 0.48f), -8f);
        Hill(canvas, 450f, new Color(0.23f, 0.33f, 0.4f), 5f);

        // The shadow is 25 units larger than the paper on each side and 14 units lower, so it
        // reaches 39 units below the paper but only 11 above it.
        Sheet(Page.Rect(canvas, 0f, -14f, 950f, 870f, "Shadow"), new Color(0.1f, 0.08f, 0.16f, 0.45f), soft);
        var paper = Sheet(Page.Rect(canvas, 0f, 0f, 900f, 820f, "Paper"), new Color(0.96f, 0.91f, 0.8f));
        Title = Write(Page.Rect(paper, 0f, 318f, 820f, 130f, "Title"), title, 84f, Red, header: true);
        var look = new Material { Name = "Title" };
        look.SetColor("_ShadowColor", new Color(0.17f, 0.13f, 0.2f, 0.35f));
        look.SetVector("_ShadowOffset", new Vector4(0.03f, -0.05f, 0f, 0f));
        look.SetFloat("_ShadowSoftness", 0.02f);
        Title.Material = look;

        var list = Page.Rect(paper, 0f, 20f, 780f, 440f, "Rows");
        list.Object.Add<VerticalLayoutGroup>().Spacing = 14f;
        for (var i = 0; i < rows.Length; i++) Row(list, rows[i], i);
        Write(Page.Rect(paper, 0f, -305f, 780f, 150f, "Sentence"), sentence, 34f, Ink, header: false);
    }

    public TextElement Title { get; }

    private void Row(RectTransform list, string label, int index)
    {
        var row = Sheet(Page.Rect(list, label), index == 0 ? Red : new Color(1f, 0.97f, 0.9f));
        row.Object.Add<LayoutElement>().FlexibleHeight = 1f;
        var color = index == 0 ? Color.White : Ink;
        // In right-to-left languages, the label is on the right.
        var isMirrored = script == FontScript.Arabic;
        var text = Page.Rect(row, "Label");
        // Label and track overlap by 3% of the row, between 0.62 and 0.65 or, mirrored, between
        // 0.35 and 0.38. The insets of 30 and 40 units keep them apart: in a row of 780 units, the
        // overlap is only about 23.
        text.SetAnchors(new Vector2(isMirrored ? 0.35f : 0f, 0f), new Vector2(isMirrored ? 1f : 0.65f, 1f), new Vector2(30f, 0f),
            new Vector2(-30f, 0f));
        Write(text, label, 42f, color, header: false).Alignment = isMirrored ? Alignment.Right : Alignment.Left;

        var track = Page.Rect(row, "Track");
        // Both vertical anchors are at the middle, so the offsets of -8 and 8 make the track 16
        // units high, whatever the height of the row.
        track.SetAnchors(new Vector2(isMirrored ? 0f : 0.62f, 0.5f), new Vector2(isMirrored ? 0.38f : 1f, 0.5f), new Vector2(40f, -8f),
            new Vector2(-40f, 8f));
        Sheet(track, color.WithAlpha(0.25f));
        var fill = Page.Rect(track, "Fill");
        fill.Fill();
        Sheet(fill, color);
        var slider = row.Object.Add<Slider>();
        slider.Fill = fill;
        // Four rows get 0.9, 0.7, 0.5 and 0.3. From the sixth row on, the value would be negative.
        slider.Value = 0.9f - index * 0.2f;
    }

    private TextElement Write(RectTransform area, string words, float size, Color color, bool header)
    {
        var text = area.Object.Add<TextElement>();
        text.Font = header ? FontAsset.Header(script) : FontAsset.Body(script);
        text.FontSize = size;
        text.Color = color;
        text.Text = words;
        return text;
    }

    private RectTransform Sheet(RectTransform area, Color color, Sprite? sprite = null)
    {
        var image = area.Object.Add<Image>();
        image.Sprite = sprite ?? card;
        image.Kind = ImageKind.Sliced;
        image.Color = color;
        return area;
    }

    private static void Fill(Component canvas, string name, Color color)
    {
        var area = Page.Rect(canvas, name);
        area.Fill();
        area.Object.Add<Image>().Color = color;
    }

    private void Hill(Component canvas, float height, Color color, float angle)
    {
        var hill = Page.Rect(canvas, 0f, height - 1080f, 3000f, 1000f, "Hill");
        hill.LocalEulerAngles = new Vector3(0f, 0f, angle);
        Sheet(hill, color);
    }

    /// <summary>
    /// Creates the image of a sheet of card with cut corners, detailed enough for the largest screens. Its transparent border keeps the
    /// edges smooth during rotations.
    /// </summary>
    private static Sprite Card(float slope)
    {
        const int size = 96;
        var texels = new Color32[size * size];
        for (var i = 0; i < texels.Length; i++)
        {
            // Distances to the nearest vertical and horizontal edge, from 0 at the border to 47 in
            // the middle.
            float x = MathF.Min(i % size, size - 1 - i % size), y = MathF.Min(i / size, size - 1 - i / size);
            // The corners are cut where x + y is 18, and 0.7 turns that sum into roughly the
            // distance from the cut. Texel (9, 9) thus gets 0, while (1, 47) gets min(1, 21) = 1
            // at a slope of 1.
            texels[i] = Color.White.WithAlpha(Math.Clamp(MathF.Min(MathF.Min(x, y), (x + y - 18f) * 0.7f) * slope, 0f, 1f));
        }

        var texture = new Texture2D(size, size, mips: true) { Wrap = TextureWrap.Clamp, Filter = TextureFilter.SmoothMips };
        texture.SetPixels(texels);
        // Borders of 47 texels leave only the 2 middle ones to be stretched, so the cut corners
        // keep their shape at any size of sheet.
        return new Sprite(texture, new Rect(0f, 0f, size, size), new Vector2(0.5f, 0.5f), 200f, new Vector4(47f, 47f, 47f, 47f));
    }
}
