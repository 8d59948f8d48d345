/*
 * Stacks the credits as lines of text in one column inside a masked window, and leaves the
 * scrolling to RollingProgramme. Add goes through Parts from top to bottom, and Line places each
 * text at the running offset y and then moves y on by the line's height. The last value of y is
 * therefore the length of the whole column.
 */
using Engine;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content.Menu;

/// <summary>Builds the menu page with the credits, which scroll automatically.</summary>
internal static class Credits
{
    private const float Height = 600f, Width = 358f;

    /// <summary>
    /// The headings are text ids that go through a localizer, while the lines are shown as they are
    /// written here.
    /// </summary>
    private static readonly (string Heading, string[] Lines)[] Parts =
    [
        ("CREDITS_DEVELOPED_01", ["Quenby"]),
        ("CREDITS_MUSIC_01", ["Quenby"]),
        ("CREDITS_FONTS_01", ["Rubik", "Noto Sans", "Noto Sans Arabic", "Noto Sans JP", "Noto Sans KR", "Noto Sans SC",
            "SIL Open Font License 1.1"]),
        (
            "CREDITS_LIBRARIES_01",
            [
                ".NET · MIT", "Clipper2 · BSL 1.0", "HarfBuzz · MIT", "Jitter2 · MIT", "NLayer · MIT", "NVorbis · MIT",
                "RichTextKit · Apache 2.0", "SDL · zlib", "SDL3-CS · MIT",
                "Silk.NET · MIT", "Skia · BSD 3", "SkiaSharp · MIT", "YamlDotNet · MIT",
            ]
        ),
    ];

    public static MenuPage Add(MenuScreen menu)
    {
        var page = menu.Page("MENUITEM_CREDITS");
        var window = Area(page.Container, "Window");
        window.Object.Add<LayoutElement>().PreferredHeight = Height;
        window.Object.Add<Mask>();
        var programme = Area(window, "Programme");
        // The column hangs from the window's top edge, so the negative offsets in Line count
        // downwards from there.
        programme.SetAnchors(new Vector2(0f, 1f), Vector2.One, new Vector2(0f, -Height), Vector2.Zero);
        programme.Pivot = new Vector2(0.5f, 1f);
        var y = 0f;
        foreach (var (heading, lines) in Parts)
        {
            Translated(Line(programme, ref y, 52f, 40f, Ink), heading);
            foreach (var line in lines) Line(programme, ref y, 40f, 30f, Color.Lerp(Ink, Slate, 0.5f)).Text = line;
            // A part with one line takes 52 + 40 + 64 = 156, so the second heading is placed at
            // -156.
            y += 64f;
        }

        var thanks = Line(programme, ref y, 170f, 40f, Red);
        thanks.Wrapping = true;
        Translated(thanks, "CREDITS_THANKS_01");
        // This must come after the last line, because y has only now reached the full length,
        // including the 170 for the thanks.
        var rolls = programme.Object.Add<RollingProgramme>();
        (rolls.height, rolls.window) = (y, Height);
        return page;
    }

    private static TextElement Line(RectTransform programme, ref float y, float height, float size, Color color)
    {
        var line = Area(programme, "Line").At(0.5f, 1f, Width, height, new Vector2(0f, -y));
        y += height;
        return line.Words(size, color, Alignment.Center);
    }

    private static void Translated(TextElement words, string text)
    {
        var translation = words.Object.Add<StaticTextLocalizer>();
        (translation.text, translation.LOCALIZATION_localization) = (words, text);
    }
}
