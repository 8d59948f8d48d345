using Engine;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>
/// Builds the HUD elements for a collected picture: a small card in the corner for a few seconds, and a large one for a closer look.
/// </summary>
internal static class AlbumCards
{
    private const float Edge = 24f, Padding = 20f;

    public static CollectibleUIController Make(bool isTouched)
    {
        var root = (RectTransform)new SceneObject("Album", typeof(RectTransform)).Transform;
        root.Object.Add<Canvas>().Order = CanvasOrder.Hud;
        root.Object.Add<ShownWithDisplay>();
        var cards = root.Object.Add<CollectibleUIController>();
        var safe = Area(root, "Safe");
        safe.Object.Add<SafeZone>();
        cards.small = MakeSmall(safe, isTouched);
        cards.large = MakeLarge(safe, cards);
        return cards;
    }

    private static CollectibleUI MakeSmall(RectTransform safe, bool isTouched)
    {
        // Most levels lead to the right. The small card is on the left, where it only covers what the hero has already passed.
        var place = Area(safe, "Small picture's place");
        LevelDisplay.HideBehindMenus(place);
        var sheet = Area(place, "Small picture").At(0f, 1f, 700f, 252f, new Vector2(isTouched ? Edge + Gauges.Width + Edge : Edge, -120f));
        var card = Card(sheet);
        card.image = Area(sheet, "Drawing").At(0f, 0.5f, 212f, 212f, new Vector2(Padding, 0f)).Picture(null);
        var words = Area(sheet, "Words");
        // Makes the margin below a text of four lines as large as the margin above the title.
        words.SetAnchors(Vector2.Zero, Vector2.One, new Vector2(Padding * 2f + 204f, Padding), new Vector2(-Padding, -Padding * 0.5f));
        (card.title, card.description) = Words(words);
        // In seconds. Long enough to read two short lines; not longer, because the card covers a quarter of the view.
        card.ingameStayDuration = 7f;
        return card;
    }

    private static CollectibleUI MakeLarge(RectTransform safe, CollectibleUIController cards)
    {
        var place = Area(safe, "Large picture").At(0.5f, 0.5f, 700f, 790f);
        var card = Card(place, isBare: true);
        // The dark background is larger than any screen.
        var dusk = Area(place, "Dusk").At(0.5f, 0.5f, 6000f, 4000f).Picture(null);
        dusk.Material = new Material("Interface/Lamplight") { Name = "Lamplight" };
        card.image = Area(place, "Drawing").At(0.5f, 1f, 600f, 600f).Picture(null, takesPointer: true);
        card.image.Object.Add<UIScreenSpaceMask>();
        card.image.Object.Add<Button>().Wired.Add(cards, nameof(CollectibleUIController.CloseLargeUI));
        var sheet = Area(place, "Sheet").At(0.5f, 0f, 700f, 226f);
        sheet.Picture("Menu/Sheet");
        var words = Area(sheet, "Words");
        words.SetAnchors(Vector2.Zero, Vector2.One, new Vector2(Padding * 2f, Padding), new Vector2(-Padding * 2f, -Padding));
        (card.title, card.description) = Words(words);
        card.buttonHintHolder = Area(place, "Close").At(1f, 1f, 64f, 64f);

        // The large card stays open until the player closes it.
        card.ingameStayDuration = float.PositiveInfinity;
        var pause = new SceneObject("Pause").Add<PauseGamePingable>();
        pause.Transform.SetParent(place, keepWorldPlacement: false);
        card.onActivation.Add(Order.Switch(pause, true).ToWire());
        card.onDeactivation.Add(Order.Switch(pause, false).ToWire());
        return card;
    }

    private static CollectibleUI Card(RectTransform area, bool isBare = false)
    {
        if (!isBare) area.Picture("Menu/Sheet");
        var card = area.Object.Add<CollectibleUI>();
        var fold = area.Object.Add<SheetInterpolatee>();
        fold.canvasGroup = area.Object.Add<CanvasGroup>();
        // While the card is hidden, touches must reach the level behind it.
        var fade = area.Object.Add<CanvasGroupInterpolatee>();
        (fade.canvasGroup, fade.alphaControlsInteraction) = (fold.canvasGroup, true);
        card.interpolator = area.Tween(0.18f, 0.18f, fold, fade);
        return card;
    }

    private static (TextElement Title, TextElement Description) Words(RectTransform area)
    {
        var title = Area(area, "Title");
        title.SetAnchors(new Vector2(0f, 1f), Vector2.One, new Vector2(0f, -52f), default);
        var description = Area(area, "Text");
        description.SetAnchors(Vector2.Zero, Vector2.One, default, new Vector2(0f, -56f));
        var text = description.Words(30f, Ink, Alignment.TopLeft);
        text.Wrapping = true;
        return (title.Words(40f, Red, Alignment.Left, TextType.Header), text);
    }
}
