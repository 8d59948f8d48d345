using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Saves a sheet of the built game's user interface icons in "pictures", to be judged by eye.</summary>
public sealed class InterfacePictureTests
{
    [Fact]
    public void No_image_of_the_user_interface_is_missing_or_empty()
    {
        using var game = new SteppedGame(new SdlWindow("Interface", new Vector2Int(1280, 720)));
        var bundle = WholeGame.Open(game, "shared");
        var names = InterfacePictures.All.Keys.Where(static name => !name.StartsWith("Gauge/", StringComparison.Ordinal)).ToArray();
        game.Build(() => Sheet(name => bundle.Get<Sprite>($"Interface/{name}")
            ?? throw new InvalidOperationException($"There is no object \"{name}\"."), names));
        game.StepFrames(2);

        var shown = Picture.OfScreen();
        for (var i = 0; i < names.Length; i++)
        {
            var (x, y) = PlaceOf(i);
            var inked = 0;
            for (var k = -20; k <= 20; k++)
                if (shown[(int)x + k, (int)y + k / 2].g != shown[2, 2].g) inked++;
            shown.Should(inked >= 8, $"{names[i]} is empty", "interface");
        }

        shown.Save("interface");
        Assert.Empty(game.Log);
    }

    private static (float X, float Y) PlaceOf(int index) => (34f + index % 18 * 55f, 720f - 34f - index / 18 * 55f);

    private static Canvas Sheet(Func<string, Sprite> find, string[] names)
    {
        var canvas = new SceneObject("Canvas", typeof(RectTransform)).Add<Canvas>();
        canvas.ReferenceHeight = 720f;
        Image Show(string? name, float x, float y, float width, float height)
        {
            var image = new SceneObject(name ?? "Ground", typeof(RectTransform)).Add<Image>();
            var area = (RectTransform)image.Transform;
            area.SetParent(canvas.Transform, keepWorldPlacement: false);
            area.SetAnchors(default, default, new Vector2(x - width / 2f, y - height / 2f), new Vector2(x + width / 2f, y + height / 2f));
            if (name is not null) image.Sprite = find(name);
            image.Kind = image.Sprite?.Border == default(Vector4) ? ImageKind.Simple : ImageKind.Sliced;
            return image;
        }

        Show(null, 640f, 360f, 1280f, 720f).Color = new Color(0.40f, 0.56f, 0.53f);
        for (var i = 0; i < names.Length; i++) Show(names[i], PlaceOf(i).X, PlaceOf(i).Y, 52f, 52f);

        // A bar with three sections, a menu and a row of hearts, assembled as in the game.
        float at = 300f;
        foreach (var name in (string[])["Gauge/Bottom", "Gauge/Section", "Gauge/Section", "Gauge/Section", "Gauge/Top"])
        {
            var size = find(name).Area;
            var height = 60f * size.height / size.width;
            if (name == "Gauge/Section") Show("Gauge/Liquid", 1050f, at + height / 2f, 36f, height).Color = new Color(0.86f, 0.2f, 0.2f);
            Show(name, 1050f, at + height / 2f, 60f, height);
            at += height;
        }

        Show("Menu/Panel", 1180f, 520f, 180f, 330f);
        string[] rows = ["Menu/ButtonSelected", "Menu/Button", "Menu/Button", "Menu/Track"];
        for (var i = 0; i < rows.Length; i++) Show(rows[i], 1180f, 640f - i * 56f, 140f, i == 3 ? 20f : 46f);
        Show("Menu/TrackFilled", 1160f, 472f, 92f, 12f);
        Show("Menu/Knob", 1206f, 472f, 36f, 36f);
        Show("Keys/Cap", 1180f, 410f, 120f, 58f);
        for (var i = 0; i < 5; i++) Show(i < 3 ? "Heart/Full" : i == 3 ? "Heart/Half" : "Heart/Empty", 900f + i * 72f, 220f, 84f, 84f);
        string[] items = ["Items/BATTERY_02", "Items/TEDDYCAT", "Items/WIND_UP_KEY", "Items/GEAR_MEDIUM", "Items/POISONFLASK"];
        for (var i = 0; i < items.Length; i++)
        {
            float x = 880f + i * 84f, big = i == 2 ? 1.35f : 1f;
            Show("Slot/DuskBackground", x, 90f, 84f * big, 84f * big);
            Show("Slot/DuskBorder", x, 90f, 84f * big, 84f * big);
            Show(items[i], x, 90f, 54f * big, 54f * big);
        }

        return canvas;
    }
}
