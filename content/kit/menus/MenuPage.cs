using System;
using Engine;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>
/// A page of a menu: a sheet of card to which each method adds one row or more. Pages are created by <see cref="MenuScreen"/>.
/// </summary>
public sealed class MenuPage
{
    private const float RowHeight = 64f, HighRowHeight = 84f, Gap = 8f, Inside = 20f;
    private const float ValueWidth = 330f;

    /// <summary>Offset in pixels that centres text by its lower-case letters instead of by its line height.</summary>
    private const float Raised = 4f;

    private readonly MenuScreen screen;
    private readonly float width;

    internal MenuPage(MenuScreen screen, MenuContainer container, float width) =>
        (this.screen, Container, this.width) = (screen, container, width);

    public MenuContainer Container { get; }

    /// <summary>Adds a row whose behaviour is defined by the given type of component.</summary>
    public T Row<T>(string text) where T : MenuComponent => (T)MakeRow<T, Button>(Container, text, width - Inside * 2f).Item;

    /// <summary>Adds a smaller text below a row's label.</summary>
    public TextElement Note(MenuComponent row)
    {
        const float height = 36f;
        var label = row.GetInChildren<TextFit>()!;
        (label.rowHeight, label.highRowHeight) = (label.rowHeight + height, label.highRowHeight + height);
        var words = (RectTransform)label.Transform;
        words.OffsetMin += new Vector2(0f, height - 6f);
        var note = Area(words.Parent!, "Note");
        note.SetAnchors(Vector2.Zero, new Vector2(1f, 0f), new Vector2(Inside, 14f), new Vector2(-Inside, height + 14f));
        var sides = row.Get<CardSides>()!;
        sides.parts = [.. sides.parts, note];
        var text = note.Words(30f, Cream.WithAlpha(0.75f));
        text.Fit([30f, 26f]);
        return text;
    }

    /// <summary>Adds a row that calls a method of an object.</summary>
    public MenuComponent Calls(string text, EngineObject target, string operation, object? argument = null)
    {
        var item = Row<MenuComponent>(text);
        item.onButtonClickEvents.Add(target, operation, argument);
        return item;
    }

    public MenuComponent Opens(string text, MenuPage page) => Calls(text, page.Container, nameof(MenuContainer.Activate));

    /// <summary>Adds a checkbox for an option.</summary>
    public ConfigBoolMenuComponent Switch(string text, string option) => Switch<ConfigBoolMenuComponent>(text, option);

    /// <summary>Adds a checkbox for a numeric option that is either 0 or the maximum.</summary>
    public ConfigFloatToggleMenuComponent Switch(string text, string option, float most)
    {
        var item = Switch<ConfigFloatToggleMenuComponent>(text, option);
        item.maxValue = most;
        return item;
    }

    public ConfigEnumMenuComponent Choice(string text, string option, params Localization[] values)
    {
        var item = Valued<ConfigEnumMenuComponent>(text, out var value);
        item.configName = option;
        item.selectionText = value;
        item.LOCALIZATION_options = values;
        return item;
    }

    public ConfigFloatMenuComponent Slider(string text, string option, float least = 0f, float most = 1f) =>
        Slider<ConfigFloatMenuComponent>(text, option, least, most);

    /// <summary>Adds a slider that snaps to the given values. The last value can mean "unlimited".</summary>
    public ConfigFloatMenuComponent Slider(string text, string option, float[] stops, bool showsValue = false)
    {
        var item = Slider<ConfigFloatMenuComponent>(text, option, stops[0], stops[^1]);
        item.snapValues = stops;
        item.infinity = stops[^1];
        item.showValue = showsValue;
        return item;
    }

    public T Slider<T>(string text, string option, float least, float most) where T : ConfigFloatMenuComponent
    {
        var (made, card) = MakeRow<T, Slider>(Container, text, LabelWidth);
        var item = (T)made;
        var track = Area(card, "Track").At(1f, 0.5f, ValueWidth, 22f, new Vector2(-Inside, 0f));
        track.Picture("Menu/Track");
        var fill = Area(track, "Fill");
        fill.Picture("Menu/TrackFilled");
        var knob = Area(track, "Knob").At(0.5f, 0.5f, 56f, 56f);
        knob.Picture("Menu/Knob");
        var slider = item.Get<Slider>()!;
        slider.Min = least;
        slider.Max = most;
        slider.Fill = fill;
        slider.Handle = knob;
        slider.Wired.Add(item, nameof(ConfigFloatMenuComponent.SliderModified));
        item.configName = option;
        item.slider = slider;
        item.playAudioWhileHighlighted = false;
        Mirror(item, track);
        MarkChanges(item);
        return item;
    }

    /// <summary>Adds a row for the screen's aspect ratio and a row for the resolutions with this ratio.</summary>
    public void Resolution(string shapeText, Localization otherShape, string text, string option)
    {
        var shape = Valued<AspectRatioMenuComponent>(shapeText, out var shapeValue);
        var resolution = Valued<ConfigResolutionMenuComponent>(text, out var value, isNumber: true);
        (resolution.configName, resolution.selectionText) = (option, value);
        shape.resolutionComponent = resolution;
        shape.selectionText = shapeValue;
        shape.LOCALIZATION_aspectRatioOther = otherShape;
    }

    public InputBindingMenuComponent Binding(string action) => MakeBinding(Container, action, width);

    /// <summary>
    /// Adds a row for the key bindings of two directions. It doesn't accept gamepad buttons: they would replace the stick, which can't be
    /// assigned again.
    /// </summary>
    public Component Bindings(string left, string right)
    {
        var pair = Area(Container, $"{left} and {right}");
        pair.Object.Add<LayoutElement>().PreferredHeight = RowHeight + Gap;
        pair.Object.Add<HorizontalLayoutGroup>().Spacing = Gap;
        foreach (var action in (string[])[left, right])
        {
            var item = MakeBinding(pair, action, (width - Gap) / 2f);
            item.options.IncludeControllers = false;
            item.Get<LayoutElement>()!.FlexibleWidth = 1f;
        }

        return pair;
    }

    private float LabelWidth => width - ValueWidth - Inside * 3f;

    private T Switch<T>(string text, string option) where T : ConfigBoolMenuComponent
    {
        var (made, card) = MakeRow<T, Button>(Container, text, LabelWidth);
        var item = (T)made;
        var box = Area(card, "Box").At(1f, 0.5f, 56f, 56f, new Vector2(-Inside + 8f, 0f));
        box.Picture("Menu/Box");
        var tick = Area(box, "Tick");
        tick.Picture("Menu/Tick");
        (item.configName, item.interpolator) = (option, tick.Fade(0.1f, 0.1f));
        Mirror(item, box);
        MarkChanges(item);
        return item;
    }

    /// <summary>Adds a row that shows its value as text between two arrows.</summary>
    private T Valued<T>(string text, out TextElement value, bool isNumber = false) where T : ConfigMenuComponent
    {
        var (made, card) = MakeRow<T, Button>(Container, text, LabelWidth);
        var item = (T)made;
        var place = Area(card, "Value").At(1f, 0.5f, ValueWidth, RowHeight, new Vector2(-Inside, 0f));
        foreach (var (side, sign) in ((float, string)[])[(0f, "‹"), (1f, "›")])
            Area(place, sign).At(side, 0.5f, 24f, RowHeight, new Vector2(0f, Raised)).Signs(40f, Gold, Alignment.Center).Text = sign;
        var words = Area(place, "Words");
        words.Fill(0f);
        (words.OffsetMin, words.OffsetMax) = (new Vector2(24f, Raised), new Vector2(-24f, Raised));
        value = isNumber ? words.Signs(34f, Cream, Alignment.Center) : words.Words(34f, Cream, Alignment.Center);
        value.Fit([34f, 30f, 26f]);
        Mirror(item, place);
        MarkChanges(item);
        return item;
    }

    private InputBindingMenuComponent MakeBinding(Component parent, string action, float rowWidth)
    {
        const float sign = 52f;
        var labelWidth = rowWidth < width ? 160f : 400f;
        var (made, card) = MakeRow<InputBindingMenuComponent, Button>(parent, action, labelWidth);
        var item = (InputBindingMenuComponent)made;
        var signs = Area(card, "Signs").At(1f, 0.5f, sign, sign, new Vector2(-Inside, 0f));
        item.configName = nameof(VimbrelConfiguration.GameActionSet);
        item.actionName = action;
        item.listeningText = "MENUITEM_CONTROLS_LISTENING";
        item.buttonHintPosition = signs;
        item.growIconsLeft = true;
        item.dividerObject = ButtonSigns.Divider;
        item.hintRoom = rowWidth - labelWidth - Inside * 2.5f;
        // A button that is already in use can be assigned to a second action, so that two actions can exchange their buttons.
        item.useOptions = item.options.AllowDuplicateBindingsPerSet = true;
        Mirror(item, signs);
        return item;
    }

    private (MenuComponent Item, RectTransform Card) MakeRow<T, TControl>(Component parent, string text, float labelWidth)
        where T : MenuComponent where TControl : Selectable, new()
    {
        var row = Area(parent, text);
        // The gap below a row belongs to the row, so that clicks between two rows aren't lost.
        row.Picture(null, takesPointer: true).Color = Color.Clear;
        var size = row.Object.Add<LayoutElement>();
        size.PreferredHeight = RowHeight + Gap;
        var item = row.Object.Add<T>();
        item.LOCALIZATION_text = text;
        item.HighlightedTextColor = Cream;
        item.DeselectedTextColor = Cream;
        item.DisabledColor = Cream.WithAlpha(0.35f);
        var control = row.Object.Add<TControl>();
        if (control is Button button) button.Wired.Add(item, nameof(MenuComponent.OnButtonClick));
        screen.Sounds.GiveTo(item);

        var card = Area(row, "Card");
        card.OffsetMin = new Vector2(0f, Gap);
        card.Picture("Menu/Button");
        var selected = Area(card, "Selected");
        var pointer = Area(card, "Pointer").At(0f, 0.5f, 60f, 60f, new Vector2(-50f, 2f));
        var label = Area(card, "Label");
        label.SetAnchors(Vector2.Zero, new Vector2(0f, 1f), new Vector2(Inside, Raised), new Vector2(Inside + labelWidth, Raised));
        var words = label.Words(TextFit.RowSizes[0], Cream);
        words.Text = text;
        var fit = words.Fit(TextFit.RowSizes, lastLines: 2);
        fit.row = size;
        fit.rowHeight = RowHeight + Gap;
        fit.highRowHeight = HighRowHeight + Gap;

        var look = row.Object.Add<MenuRow>();
        look.item = item;
        look.card = card;
        look.selectedCard = selected.Picture("Menu/ButtonSelected");
        look.pointer = pointer.Picture("Menu/Pointer");
        look.interpolator = row.Tween(0.08f, 0.08f, look);
        look.below = screen.Foot;
        row.Object.Add<CardSides>().parts = [pointer, label];
        return (item, card);
    }

    private static void Mirror(Component row, RectTransform part)
    {
        var sides = row.Get<CardSides>()!;
        sides.parts = [.. sides.parts, part];
    }

    /// <summary>Adds a mark that is visible while the row's value has been changed but not applied.</summary>
    private static void MarkChanges(ConfigMenuComponent item)
    {
        var mark = Area(item, "Changed").At(0f, 1f, 30f, 30f, new Vector2(-8f, 8f));
        mark.Picture("Pad/Dot");
        item.dirtyImageInterpolator = mark.Fade(0.1f, 0.1f);
        Mirror(item, mark);
    }
}
