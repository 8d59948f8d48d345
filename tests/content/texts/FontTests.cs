using System;
using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Assets;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class FontTests : IDisposable
{
    private static readonly (Language Language, string Title, string Line)[] Samples =
    [
        (Language.English, "The paper theatre", "A knight with a red scarf"),
        (Language.Danish, "Papirteatret", "En ridder med rødt tørklæde"),
        (Language.French, "Le théâtre de papier", "Un chevalier à l’écharpe rouge"),
        (Language.Italian, "Il teatro di carta", "Un cavaliere con la sciarpa rossa"),
        (Language.German, "Das Papiertheater", "Ein Ritter mit rotem Schal"),
        (Language.Spanish, "El teatro de papel", "Un caballero con bufanda roja"),
        (Language.Arabic, "مسرح الورق", "فارس بوشاح أحمر 3"), (Language.Japanese, "紙の劇場", "赤いスカーフの騎士"),
        (Language.Korean, "종이 극장", "빨간 스카프를 두른 기사"), (Language.Polish, "Papierowy teatr", "Rycerz z czerwonym szalikiem"),
        (Language.Portuguese, "O teatro de papel", "Um cavaleiro de cachecol vermelho"),
        (Language.Russian, "Бумажный театр", "Рыцарь с красным шарфом"),
        (Language.ChineseSimplified, "纸剧院", "系红围巾的骑士"), (Language.ChineseTraditional, "紙劇院", "繫紅圍巾的騎士"),
        (Language.Turkish, "Kâğıt tiyatro", "Kırmızı atkılı şövalye"), (Language.Ukrainian, "Паперовий театр", "Лицар із червоним шарфом"),
        (Language.Indonesian, "Teater kertas", "Ksatria bersyal merah"), (Language.Malay, "Teater kertas", "Kesatria berselendang merah"),
        (Language.Farsi, "تئاتر کاغذی", "شوالیه‌ای با شال قرمز"),
    ];

    private readonly string folder = Directory.CreateTempSubdirectory("vimbrel-fonts-").FullName;

    [Fact]
    public void Every_language_has_a_font_with_its_letters()
    {
        using var game = new SteppedGame(new SdlWindow("Fonts", new Vector2Int(1600, 1100)));
        var workshop = new Workshop(Path.Combine(folder, "identifiers"));
        Fonts.Add(workshop);
        workshop.Resources.Add("Managers/ManagerManager", DataAsset.Create<ManagerManager>());
        workshop.Add(new EmptyStage());
        workshop.Write(folder, EmptyStage.Title);
        PackagedData.Initialize(folder);
        AssetManager.OnApplicationLaunch();
        game.StepFrames(10);

        var canvas = new SceneObject("Canvas", typeof(RectTransform)).Add<Canvas>();
        for (var row = 0; row < Samples.Length; row++)
        {
            var (language, title, line) = Samples[row];
            Write(canvas, language, title, TextType.Header, TextStyle.LargeOutline, row, 0);
            Write(canvas, language, line, TextType.Body, (TextStyle)(row % 5), row, 1);
        }

        game.StepFrames(5);
        var picture = Picture.OfScreen();
        picture.Save("fonts");
        Assert.Equal("", string.Join('\n', game.Log.Where(static entry => entry.Level != LogLevel.Info)));
        // Each text must have left visible pixels at its position.
        for (var row = 0; row < Samples.Length; row++)
            for (var column = 0; column < 2; column++)
                picture.Should(IsWritten(picture, row, column), $"{Samples[row].Language} is not written", "fonts");
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private static void Write(Canvas canvas, Language language, string text, TextType type, TextStyle style, int row, int column)
    {
        var element = new SceneObject(text, typeof(RectTransform)).Add<TextElement>();
        element.Transform.SetParent(canvas.Transform, false);
        element.Area.AnchoredPosition = new Vector2(column * 700f - 350f, 500f - row * 55f);
        element.Area.SizeDelta = new Vector2(680f, 55f);
        (element.Text, element.FontSize, element.Color) = (text, 36f, new Color(1f, 0.93f, 0.75f));
        var fonts = element.Object.Add<SetTextFontByLanguage>();
        (fonts.text, fonts.type, fonts.style, fonts.Enabled) = (element, type, style, false);
        fonts.SetFontByLanguage(language);
    }

    private static bool IsWritten(Picture picture, int row, int column)
    {
        var scale = picture.Height / 1080f;
        int middle = picture.Width / 2 + (int)((column * 700f - 350f) * scale),
            height = picture.Height / 2 + (int)((500f - row * 55f) * scale);
        var bright = 0;
        for (var x = middle - 80; x < middle + 80; x++)
            for (var y = height - 10; y < height + 10; y++)
                if (picture[x, y].r > 200) bright++;
        return bright > 60;
    }

    private sealed class EmptyStage() : Level(Palette.Dusk)
    {
        public const string Title = "EmptyStage";

        public override string Name => Title;
        protected override void Build(Scenery scenery) => new SceneObject("Camera").Add<Camera>();
    }
}
