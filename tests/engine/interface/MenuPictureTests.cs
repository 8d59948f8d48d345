using System;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class MenuPictureTests
{
    [Theory]
    [InlineData("english", FontScript.Latin, "Settings", "Changes are kept only when you apply them.", "Music", "Sound effects", "Brightness", "Vibration")]
    [InlineData("arabic", FontScript.Arabic, "الإعدادات", "لن تُحفظ التغييرات إلا بعد تطبيقها، ويمكنك التراجع خلال 15 ثانية.", "الموسيقى", "المؤثرات الصوتية", "السطوع", "الاهتزاز")]
    [InlineData("japanese", FontScript.Japanese, "設定", "変更は「適用」を選んだときだけ保存されます。", "音楽", "効果音", "明るさ", "振動")]
    [InlineData("russian", FontScript.Cyrillic, "Настройки", "Изменения сохраняются только после применения.", "Музыка", "Звуковые эффекты", "Яркость", "Вибрация")]
    public void A_menu_page_is_crisp_on_small_and_large_screens(string name, FontScript script, string title, string sentence, params string[] rows)
    {
        var small = Draw(name + "-720", new Vector2Int(1280, 720), script, title, sentence, rows);
        var large = Draw(name + "-2160", new Vector2Int(3840, 2160), script, title, sentence, rows);
        // Edges are one pixel wide at any size, so three times the size has a third of them for each pixel of ink. A picture that is merely enlarged has as many.
        Assert.InRange(large / small, 0.2, 0.5);
    }

    /// <summary>Draws the page and answers how many pixels of the title's edges there are for each pixel of its ink.</summary>
    private static double Draw(string name, Vector2Int size, FontScript script, string title, string sentence, string[] rows)
    {
        using var game = new SteppedGame(new SdlWindow(name, size));
        var page = game.Build(() => new MenuPage(script, title, sentence, rows));
        game.StepFrames(1);
        var picture = Picture.OfScreen();
        picture.Save("menu-" + name);

        Span<Vector3> corners = stackalloc Vector3[4];
        page.Title.Area.GetWorldCorners(corners);
        int ink = 0, edges = 0;
        for (var y = (int)corners[0].y; y < corners[2].y; y++)
        for (var x = (int)corners[0].x; x < corners[2].x; x++)
        {
            // From paper to red the green falls from 232 to 56.
            var green = picture[x, y].g;
            if (green < 70) ink++;
            else if (green < 130 && picture[x, y].r > 180) edges++;
        }

        picture.Should(ink > 500, "The title is missing", name);
        return (double)edges / ink;
    }
}
