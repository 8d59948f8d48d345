/*
 * Both Add methods go through Fill, which stacks the layers of a card and puts the behaviour
 * components on the card's own object, wired to the images, texts and tweens below it. Fill
 * returns the DownloadableItem, through which AddNewsCard reaches the finished parts to attach an
 * icon. No content is loaded here: photos start transparent, and texts get only their size and
 * style. NewsFilm builds its player with Photo, News and FadeIn too, so a change to these affects
 * both.
 */
using Engine;

namespace Vimbrel.Content.Menu;

using Quenby.Launcher;
using static MenuParts;
using static PaperPicture;

/// <summary>Builds the cards of the notice board: paper with an image, text that slides up over it, and a pin.</summary>
internal static class NewsCards
{
    public const float NewsWidth = 500f, NewsHeight = 366f, GameWidth = 334f, GameHeight = 188f, Gap = 30f;

    /// <summary>
    /// The photo, the shade and the texts are inset by this much from each edge of the paper, so a
    /// news card of 500 by 366 leaves 472 by 338 for them.
    /// </summary>
    private const float Rim = 14f;

    public static void AddNewsCard(RectTransform row, string name, Sprite pin)
    {
        var card = Area(row, name);
        var size = card.Object.Add<LayoutElement>();
        (size.PreferredWidth, size.PreferredHeight) = (NewsWidth, NewsHeight);
        card.Object.Add<SelectableItem>();
        var item = Fill(card, rowOnScreen: 1, pin, DarkenableItem.DarkenMode.News, TextItem.TextHeight.Title, titleSize: 36f);

        // Only news cards have an icon, which shows that they open a web page or a video. Game cards only open the game's news.
        var icon = Area(item._visualItem!._image!.Transform.Parent!, "Icon").At(1f, 1f, 60f, 60f, new Vector2(-8f, -8f));
        // The component sits on the card, but its image is on the small object in the corner. That
        // image starts disabled and ignores the pointer, so it can't take clicks from the card.
        item._iconItem = card.Object.Add<IconItem>();
        item._iconItem._image = icon.Object.Add<RawImage>();
        (item._iconItem._image.Enabled, item._iconItem._image.TakesPointer) = (false, false);
    }

    public static void AddGameCard(RectTransform grid, string name, Sprite pin) =>
        Fill(Area(grid, name), rowOnScreen: 2, pin, DarkenableItem.DarkenMode.Game, TextItem.TextHeight.None, titleSize: 30f);

    /// <summary>Adds a texture that keeps its aspect ratio within an area. It is invisible until it has content.</summary>
    public static RawImage Photo(RectTransform place, AspectMode mode = AspectMode.EnvelopeParent)
    {
        // The photo has an object of its own because the fitter resizes the object it is on.
        // EnvelopeParent covers the whole place and sticks out where the proportions differ, so
        // such a place needs a mask. FitInParent shows the whole picture and may leave strips
        // empty.
        var photo = Area(place, "Photo");
        photo.Object.Add<AspectRatioFitter>().Mode = mode;
        var image = photo.Object.Add<RawImage>();
        (image.Color, image.TakesPointer) = (Color.Clear, false);
        return image;
    }

    /// <summary>Adds a text from the server, in English if the server doesn't have it in the player's language.</summary>
    public static TextElement News(this RectTransform area, float size, Alignment alignment, TextType type = TextType.Body)
    {
        var text = area.Words(size, Ink, alignment, type);
        // This relies on Words having put a SetTextFontByLanguage on the same object.
        area.Get<SetTextFontByLanguage>()!.runsByItself = true;
        return text;
    }

    /// <summary>Makes an entry selectable by keyboard, gamepad and pointer, with a highlight that fades in.</summary>
    public static void Enters(this RectTransform entry, int row, Interpolator mark)
    {
        var highlight = entry.Object.Add<HighlightableItem>();
        (highlight._row, highlight._highlightinterpolator) = (row, mark);
    }

    /// <summary>
    /// The part is invisible from this call on, together with its children, until the returned
    /// tween runs. The caller has to pass the tween to something that plays it.
    /// </summary>
    public static Interpolator FadeIn(this RectTransform part, float seconds, bool controlsInteraction = false)
    {
        var fade = part.Object.Add<CanvasGroupInterpolatee>();
        fade.canvasGroup = part.Object.Add<CanvasGroup>();
        (fade.canvasGroup.Alpha, fade.alphaControlsInteraction) = (0f, controlsInteraction);
        return part.Drive(seconds, fade);
    }

    public static Interpolator Drive(this Component holder, float seconds, Component driven)
    {
        var tween = holder.Object.Add<Interpolator>();
        (tween.durationIn, tween.durationOut) = (seconds, seconds);
        tween.interpolationIn = Interpolation.QuadraticEaseOut;
        tween.interpolateeBehaviours.Add(driven);
        return tween;
    }

    private static DownloadableItem Fill(RectTransform card, int rowOnScreen, Sprite pin, DarkenableItem.DarkenMode darkenMode,
        TextItem.TextHeight idle, float titleSize)
    {
        // Later children are drawn over earlier ones. The ring comes first and extends 12 beyond
        // the card, so the paper hides its middle and only a border remains.
        var ring = Area(card, "Highlight");
        ring.Fill(-12f);
        ring.Picture("Menu/ButtonSelected");
        card.Enters(rowOnScreen, ring.FadeIn(0.08f));
        card.Object.Add<ClickableItem>();

        var paper = Area(card, "Paper");
        paper.Picture("Menu/Sheet", takesPointer: true);
        var inside = Area(paper, "Inside");
        inside.Fill(Rim);
        inside.Object.Add<Mask>();
        var visual = card.Object.Add<VisualItem>();
        visual._image = Photo(inside);
        visual._aspectRatioFitters.Add(visual._image.Get<AspectRatioFitter>()!);

        var shade = Area(inside, "Shade");
        var darkening = shade.Object.Add<ImageColorInterpolatee>();
        // The shade is added after the photo and before the texts, so it darkens the photo only.
        // Its alpha goes from 0 to 0.30.
        darkening.image = shade.Picture(null);
        (darkening.originColor, darkening.destinationColor) = (Ink.WithAlpha(0f), Ink.WithAlpha(0.30f));
        (darkening.image.Color, darkening.disableAtZero) = (darkening.originColor, true);
        var darkenable = card.Object.Add<DarkenableItem>();
        (darkenable._darkenMode, darkenable._interpolator) = (darkenMode, shade.Drive(0.12f, darkening));

        // The pin is a child of the card and not of the paper, so the mask doesn't cut it off and
        // it doesn't fade with the paper.
        Area(card, "Pin").At(0.5f, 1f, 46f, 46f, new Vector2(0f, 20f)).Picture(null).Sprite = pin;
        var item = card.Object.Add<DownloadableItem>();
        (item._visualItem, item._darkenableItem) = (visual, darkenable);
        item._textItem = Texts(card, inside, idle, titleSize);
        item._fadeableItem = card.Object.Add<FadeableItem>();
        item._fadeableItem._interpolator = paper.FadeIn(0.2f);
        return item;
    }

    private static TextItem Texts(RectTransform card, RectTransform inside, TextItem.TextHeight idle, float titleSize)
    {
        // The title strip is 36 + 22 = 58 high on news cards and 30 + 22 = 52 on game cards. Head
        // takes this height from the top of the holder and Body gets the rest, so both must use
        // the same value.
        var height = titleSize + 22f;
        var holder = Area(inside, "Texts");
        holder.Pivot = new Vector2(0.5f, 0f);
        holder.SetAnchors(Vector2.Zero, Vector2.One);
        holder.Picture(null).Color = Cream;
        var head = Area(holder, "Head");
        head.SetAnchors(new Vector2(0f, 1f), Vector2.One, new Vector2(14f, -height), new Vector2(-14f, 0f));
        var title = Area(head, "Title").News(titleSize, Alignment.Left, TextType.Header);
        title.Fit([titleSize, titleSize - 4f, titleSize - 8f]);
        var below = Area(holder, "Body");
        below.SetAnchors(Vector2.Zero, Vector2.One, new Vector2(14f, 0f), new Vector2(-14f, -height));
        var body = below.News(30f, Alignment.TopLeft);
        body.Wrapping = true;

        var texts = card.Object.Add<TextItem>();
        texts._title = title;
        texts._body = body;
        texts._textHolder = holder;
        texts._idleState = idle;
        // Highlighting reveals one step more than the idle state: game cards go from None to
        // Title, and news cards from Title to Body.
        texts._highlightState = idle == TextItem.TextHeight.None ? TextItem.TextHeight.Title : TextItem.TextHeight.Body;
        texts._textInterpolation = Interpolation.QuadraticEaseOut;
        return texts;
    }
}
