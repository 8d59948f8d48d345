using System.Collections.Generic;
using System.Linq;
using Engine;
using Menu;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;
using Navigation = NavigationMenuComponent.Navigation;

namespace Vimbrel.Content;

/// <summary>
/// A menu with its pages, the buttons below them, and a dialog for questions.
/// <code>
/// var menu = new MenuScreen("Main menu");
/// var sound = menu.Leaf("MENUITEM_AUDIO");
/// sound.Slider("MENUITEM_AUDIO_MUSIC", nameof(VimbrelConfiguration.VolumeMusic));
/// var settings = menu.Page("MENUITEM_SETTINGS", sound);
/// </code>
/// </summary>
public sealed class MenuScreen
{
    private const float LeftWidth = 430f, RightWidth = 860f, Padding = 36f, Edge = 24f, FootHeight = 84f;

    private readonly RectTransform safe;
    private readonly RectTransform pages;
    private readonly Dictionary<string, MenuPage> byTitle = [];

    /// <param name="isIngame">Whether the menu is shown over a level, which it then pauses.</param>
    public MenuScreen(string name, bool isIngame = false)
    {
        var root = (RectTransform)new SceneObject(name, typeof(RectTransform)).Transform;
        root.Object.Add<Canvas>().Order = CanvasOrder.Menu;
        root.Object.Add<NearCanvas>();
        root.Object.Add<CanvasGroup>();
        Manager = root.Object.Add<MenuManager>();
        Manager.ingameMenu = isIngame;
        Manager.dirtyPopupText = Question("MENUITEM_POPUP_DIRTYDESCRIPTION", "MENUITEM_POPUP_DECLINE", "MENUITEM_POPUP_ACCEPT");
        Sounds = new MenuSounds(root);
        safe = Area(root, "Safe");
        safe.Object.Add<SafeZone>();
        pages = Area(safe, "Pages");
        Foot = AddFoot();
        Popup = AddQuestion(root);
    }

    public MenuManager Manager { get; }
    public PopupMenuComponent Popup { get; }
    internal MenuSounds Sounds { get; }

    /// <summary>The buttons that keyboard navigation reaches below the last row.</summary>
    internal NavigationMenuComponent[] Foot { get; }

    public MenuPage this[string title] => byTitle[title];

    /// <summary>Adds a page on the left. Its leaves are pages that open next to it, while the page itself stays open.</summary>
    public MenuPage Page(string? title, params MenuPage[] leaves)
    {
        var page = AddPage(title, LeftWidth, x: 0f);
        page.Container.coexisterParent = leaves.Length > 0;
        page.Container.coexistableMenus = [.. leaves.Select(static leaf => leaf.Container)];
        return page;
    }

    /// <summary>Adds a page on the right, which opens next to a page on the left.</summary>
    public MenuPage Leaf(string title) => AddPage(title, RightWidth, x: LeftWidth);

    /// <summary>Creates a dialog with a question, which a row of the menu can open. Actions can be added to its answers.</summary>
    public RaisePopupMenuPingable Ask(string text, string mild, string other)
    {
        var question = Area(pages, text).Object.Add<RaisePopupMenuPingable>();
        question.options = Question(text, mild, other);
        return question;
    }

    /// <summary>Adds an invisible component whose methods can be called by rows and by answers in dialogs.</summary>
    public T Way<T>(string name) where T : Component, new()
    {
        var way = new SceneObject(name).Add<T>();
        way.Transform.SetParent(Manager.Transform, keepWorldPlacement: false);
        return way;
    }

    internal static PopupMenuComponent.PopupOptions Question(string text, string mild, string other) =>
        new() { LOCALIZATION_text = text, LOCALIZATION_backText = mild, LOCALIZATION_acceptText = other };

    private MenuPage AddPage(string? title, float width, float x)
    {
        // The height of the page depends on its rows.
        var place = Area(pages, title ?? "First page");
        // The rows of the first page are aligned at the bottom. If rows are added later, the page grows upwards, and the existing rows stay
        // under the pointer.
        var isFirst = title is null;
        place.SetAnchors(new Vector2(0f, isFirst ? 0.32f : 0f), new Vector2(0f, 1f), new Vector2(Edge + x, isFirst ? 0f : FootHeight),
            new Vector2(Edge + x + width, -Edge));
        place.Object.Add<VerticalLayoutGroup>().ChildAlignment = isFirst ? Alignment.BottomLeft : Alignment.TopLeft;

        var sheet = Area(place, "Sheet");
        sheet.Pivot = new Vector2(0.5f, 1f);
        sheet.Picture("Menu/Sheet", takesPointer: true);
        var rows = sheet.Object.Add<VerticalLayoutGroup>();
        rows.Padding = new Edges(Padding, Padding, Padding, Padding - 8f);
        var page = sheet.Object.Add<MenuContainer>();
        var fold = sheet.Object.Add<SheetInterpolatee>();
        fold.canvasGroup = sheet.Object.Add<CanvasGroup>();
        page.interpolator = sheet.Tween(0.16f, 0.12f, fold);
        var made = new MenuPage(this, page, width - Padding * 2f);
        if (title is null) return made;
        AddTitle(sheet, title);
        byTitle.Add(title, made);
        return made;
    }

    private static void AddTitle(RectTransform sheet, string title)
    {
        var area = Area(sheet, "Title");
        area.Object.Add<LayoutElement>().PreferredHeight = 84f;
        var text = area.Words(TextFit.TitleSizes[0], Ink, Alignment.Left, TextType.Header);
        text.Fit(TextFit.TitleSizes);
        var words = area.Object.Add<TitleTextMenuComponent>();
        (words.textUI, words.LOCALIZATION_titleText) = (text, title);
        area.Object.Add<CardSides>().parts = [area];
    }

    private NavigationMenuComponent[] AddFoot()
    {
        var foot = Area(safe, "Foot");
        foot.SetAnchors(Vector2.Zero, new Vector2(1f, 0f), new Vector2(Edge, 0f), new Vector2(-Edge, FootHeight));
        var back = AddSign(foot, "MENUITEM_NAVIGATION_BACK", Navigation.Back, 0f, 0f);
        var keep = AddSign(foot, "MENUITEM_NAVIGATION_APPLY", Navigation.Apply, 1f, 0f);
        var defaults = AddSign(foot, "MENUITEM_NAVIGATION_DEFAULTS", Navigation.Revert, 1f, -460f);
        back.selectAudio = Sounds.Back;
        foot.Object.Add<CardSides>().parts = [(RectTransform)back.Transform, (RectTransform)keep.Transform,
            (RectTransform)defaults.Transform];
        LeadToEachOther(keep, defaults);
        return [keep, defaults];
    }

    /// <summary>
    /// Connects two buttons for keyboard navigation in both directions, because their order on the screen depends on the player's language.
    /// </summary>
    private static void LeadToEachOther(NavigationMenuComponent one, NavigationMenuComponent other)
    {
        one.leftNavigation = one.rightNavigation = other.Get<Button>();
        other.leftNavigation = other.rightNavigation = one.Get<Button>();
    }

    /// <summary>
    /// Adds a button below the pages. It reacts to its key regardless of the selected row, and is hidden while it has no function.
    /// </summary>
    private NavigationMenuComponent AddSign(RectTransform foot, string text, Navigation navigation, float side, float x)
    {
        var place = Area(foot, text).At(side, 0.5f, 448f, 64f, new Vector2(x, 0f));
        // Adds a dark shape behind the button. Over a level it isn't needed, because the whole level is darkened.
        if (!Manager.ingameMenu)
        {
            var shade = Area(place, "Shade").At(0.5f, 0.5f, 900f, 200f);
            shade.Picture("Menu/Shade");
            shade.Object.Add<LayoutElement>().IgnoreLayout = true;
        }

        var item = AddAnswer(place, text, navigation, side == 0f ? Alignment.Left : Alignment.Right, TextStyle.Outline);
        item.defaultNavigationBehaviour = true;
        (item.containerNavigationTargets, item.interpolator) = ([pages.Object], place.Fade(0.18f, 0.12f));
        place.Object.Add<TouchModifyButtonColors>();
        return item;
    }

    private NavigationMenuComponent AddAnswer(RectTransform place, string text, Navigation navigation, Alignment side, TextStyle style)
    {
        place.Picture(null, takesPointer: true).Color = Color.Clear;
        var item = place.Object.Add<NavigationMenuComponent>();
        item.LOCALIZATION_text = text;
        item.navigationType = navigation;
        item.onlyListenIfHighlighted = false;
        item.HighlightedTextColor = Gold;
        item.DeselectedTextColor = Cream;
        item.DisabledColor = Cream.WithAlpha(0.35f);
        place.Object.Add<Button>().Wired.Add(item, nameof(MenuComponent.OnButtonClick));
        Sounds.GiveTo(item);

        var row = place.Object.Add<HorizontalLayoutGroup>();
        row.Stretch = false;
        row.Spacing = 12f;
        row.ChildAlignment = side;
        // The area adjusts its width to the button's icon.
        var sign = Area(place, "Sign");
        sign.Object.Add<HorizontalLayoutGroup>().Stretch = false;
        item.buttonHintParent = sign;
        Area(place, "Label").Words(36f, Cream, Alignment.Center, TextType.Body, style).Text = text;
        return item;
    }

    private PopupMenuComponent AddQuestion(RectTransform root)
    {
        var area = Area(root, "Question");
        var popup = area.Object.Add<PopupMenuComponent>();
        var blur = Area(area, "Blur").Picture(null, takesPointer: true);
        blur.Material = new Material("Interface/Blur") { Name = "Blurred menu" };
        blur.Color = new Color(0.62f, 0.6f, 0.7f);

        var panel = Area(area, "Panel").At(0.5f, 0.5f, 760f, 340f);
        panel.Pivot = new Vector2(0.5f, 1f);
        panel.AnchoredPosition = new Vector2(0f, 170f);
        panel.Picture("Menu/Panel", takesPointer: true);
        var fold = panel.Object.Add<SheetInterpolatee>();
        fold.canvasGroup = panel.Object.Add<CanvasGroup>();
        var fade = area.Object.Add<CanvasGroupInterpolatee>();
        fade.canvasGroup = popup.canvasGroup = area.Object.Add<CanvasGroup>();
        popup.activationInterpolator = area.Tween(0.16f, 0.12f, fade, fold);

        var words = Area(panel, "Words");
        words.SetAnchors(new Vector2(0f, 0.4f), Vector2.One, new Vector2(Padding, 0f), new Vector2(-Padding, -Padding));
        popup.text = words.Words(40f, Ink, Alignment.Center);
        popup.text.Wrapping = true;
        popup.blurGraphics = blur;
        popup.backNavigation = AddPopupAnswer(panel, Navigation.Back, 0f, popup, accepts: false);
        popup.acceptNavigation = AddPopupAnswer(panel, Navigation.None, 1f, popup, accepts: true);
        LeadToEachOther(popup.backNavigation, popup.acceptNavigation);
        panel.Object.Add<CardSides>().parts = [(RectTransform)popup.backNavigation.Transform,
            (RectTransform)popup.acceptNavigation.Transform];
        popup.backNavigation.selectAudio = Sounds.Back;
        area.Object.SetActive(false);
        return popup;
    }

    /// <summary>
    /// Adds an answer to the question dialog. The Back key selects the harmless answer; the other one must be chosen explicitly.
    /// </summary>
    private NavigationMenuComponent AddPopupAnswer(RectTransform panel, Navigation navigation, float side, PopupMenuComponent popup,
        bool accepts)
    {
        var place = Area(panel, accepts ? "Accept" : "Back").At(side, 0f, 336f, 76f, new Vector2(side == 0f ? Padding : -Padding, Padding));
        var card = Area(place, "Card");
        card.Picture("Menu/Button");
        card.Object.Add<LayoutElement>().IgnoreLayout = true;
        var selected = Area(card, "Selected");
        var item = AddAnswer(place, accepts ? "MENUITEM_POPUP_ACCEPT" : "MENUITEM_POPUP_DECLINE", navigation, Alignment.Center,
            TextStyle.Shadow);
        item.defaultNavigationBehaviour = false;
        item.ignoreInteractableChange = true;
        item.HighlightedTextColor = Cream;
        // The buttons for the answers are only created when a question is shown for the first time. They must therefore be active
        // immediately.
        item.activeOnCreation = true;
        item.onButtonClickEvents.Add(popup, nameof(PopupMenuComponent.TakeDecision), accepts);
        var look = place.Object.Add<MenuRow>();
        look.item = item;
        look.card = card;
        look.selectedCard = selected.Picture("Menu/ButtonSelected");
        look.interpolator = place.Tween(0.08f, 0.08f, look);
        return item;
    }
}
