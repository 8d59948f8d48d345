using System;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class TextSharpnessTests
{
    private static readonly (string Name, FontScript Script, string Title, string Sentence, string[] Rows)[] Languages =
    [
        ("english", FontScript.Latin, "Settings", "Changes are kept only when you apply them.",
            ["Music", "Sound effects", "Brightness", "Vibration"]),
        ("arabic", FontScript.Arabic, "الإعدادات", "لن تُحفظ التغييرات إلا بعد تطبيقها، ويمكنك التراجع خلال 15 ثانية.",
            ["الموسيقى", "المؤثرات الصوتية", "السطوع", "الاهتزاز"]),
        ("japanese", FontScript.Japanese, "設定", "変更は「適用」を選んだときだけ保存されます。", ["音楽", "効果音", "明るさ", "振動"]),
        ("russian", FontScript.Cyrillic, "Настройки", "Изменения сохраняются только после применения.",
            ["Музыка", "Звуковые эффекты", "Яркость", "Вибрация"]),
    ];

    /// <summary>Saves the images, to be judged by eye.</summary>
    [Fact]
    public void Menu_text_is_sharp_in_every_language_and_resolution()
    {
        var small = Draw(new Vector2Int(1280, 720));
        var large = Draw(new Vector2Int(3840, 2160));
        // Sharp edges are one pixel wide at any size. Letters that are three times larger therefore have only a third as many edge pixels
        // per inner pixel. If the small image were merely enlarged, this ratio would stay the same.
        for (var i = 0; i < Languages.Length; i++) Assert.InRange(large[i] / small[i], 0.2, 0.5);
    }

    [Fact]
    public void Text_in_an_enlarged_screenshot_is_sharp()
    {
        using var game = new SteppedGame(new SdlWindow("Capture", new Vector2Int(640, 360)));
        game.Build(() =>
        {
            var text = Page.Rect(Page.Canvas(), 0f, 0f, 1800f, 900f).Object.Add<TextElement>();
            text.Font = FontAsset.Header(FontScript.Latin);
            text.FontSize = 400f;
            text.Text = "Ill";
            return text;
        });
        game.StepFrames(2);
        var path = System.IO.Path.Combine(game.Host.DataFolder, "large.png");
        ScreenCapture.Capture(path, 3);
        game.StepFrames(1);
        var large = Picture.Of(Texture2D.Decode(System.IO.File.ReadAllBytes(path))!);
        Assert.Equal(1920, large.Width);
        // Counts the grey pixels at the edges of the letters in the middle row. Each edge may have two at most; in an enlarged image, it
        // would have six.
        var soft = 0;
        for (var x = 0; x < large.Width; x++)
            if (large[x, 540].r is > 20 and < 235) soft++;
        Assert.InRange(soft, 0, 12);
    }

    /// <summary>
    /// Draws the page in all languages. For each language, returns the number of pixels at the edges of the title's letters, divided by the
    /// number of pixels inside them.
    /// </summary>
    private static double[] Draw(Vector2Int size)
    {
        using var game = new SteppedGame(new SdlWindow("Menu", size));
        var results = new double[Languages.Length];
        for (var i = 0; i < results.Length; i++)
        {
            var (name, script, title, sentence, rows) = Languages[i];
            var page = game.Build(() => new MenuPage(script, title, sentence, rows));
            game.StepFrames(1);
            var picture = Picture.OfScreen();
            picture.Save($"menu-{name}-{size.y}");
            results[i] = MeasureEdges(picture, page.Title.Area);
        }

        return results;
    }

    private static double MeasureEdges(Picture picture, RectTransform title)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        title.GetWorldCorners(corners);
        int ink = 0, edges = 0;
        for (var y = (int)corners[0].y; y < corners[2].y; y++)
        for (var x = (int)corners[0].x; x < corners[2].x; x++)
        {
            // The green value is 232 for the paper and 56 for the red letters. Pixels at the edges of the letters lie in between.
            var green = picture[x, y].g;
            if (green < 70) ink++;
            else if (green < 130 && picture[x, y].r > 180) edges++;
        }

        picture.Should(ink > 500, "The title is missing", "menu");
        return (double)edges / ink;
    }
}
