using Engine;
using QuenbyCore.Identifiable;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>Builds the prompt with the name of the object in reach and the buttons that use it.</summary>
internal static class Prompts
{
    private const float Edge = 24f, Row = 64f, Lift = 130f;

    public static void Add(RectTransform safe, SubtitleContainer subtitles)
    {
        var place = Area(safe, "Prompt's place").At(0.5f, 0f, 1100f, Row * 2f, new Vector2(0f, Edge));
        LevelDisplay.HideBehindMenus(place);
        var panel = Area(place, "Prompt");
        var hint = panel.Object.Add<ButtonHint>();
        hint.subtitles = subtitles;
        hint.subtitleAccomodationInterpolation = MakeRoom(place, panel);
        hint.hintPopAudioSource = MenuSounds.Source(panel, "Pop", Sounds.Of("HintPop"));

        var title = Area(panel, "TitleHintContent").At(0.5f, 1f, 1100f, Row);
        title.Object.Add<CanvasGroup>();
        Area(title, "Title").Words(36f, Gold, Alignment.Center, TextType.Body, TextStyle.Outline);

        var rows = Area(panel, "Buttons").At(0.5f, 0f, 1100f, Row).Object.Add<HorizontalLayoutGroup>();
        rows.Stretch = false;
        rows.Spacing = 56f;
        rows.ChildAlignment = Alignment.Center;
        panel.Object.Add<CardSides>().parts = [(RectTransform)rows.Transform, AddButton(rows, "Use"), AddButton(rows, "UseItem")];
    }

    /// <summary>
    /// Adds the prompt for touch screens: the name of the object in reach and an icon for its use. The prompt doesn't name a button,
    /// because the touch controls already show the button.
    /// </summary>
    public static void AddTouched(RectTransform safe)
    {
        // Above the subtitles, because many objects speak when they are used.
        var place = Area(safe, "Name in reach").At(0.5f, 0f, 900f, Row, new Vector2(0f, Edge + Lift));
        LevelDisplay.HideBehindMenus(place);
        var area = Area(place, "Name");
        var hint = area.Object.Add<InteractionHint>();
        hint.interactionTitle = area.Words(36f, Gold, Alignment.Center, TextType.Body, TextStyle.Outline);
        hint.interpolator = area.Fade(LevelDisplay.Quick, LevelDisplay.Quick);

        const float size = 84f;
        var signs = Area(place, "What it would do").At(0.5f, 0f, size, size, new Vector2(0f, Row));
        var use = Area(signs, "Use");
        var sign = use.Object.Add<ActionInteractionHintIcon>();
        (sign.interactionIconData, sign.image) = (TouchControls.Icons("Icons of what is in reach"), use.Picture("Interaction/Generic"));
        sign.interpolator = use.Fade(LevelDisplay.Quick, LevelDisplay.Quick);
        var give = Area(signs, "Give");
        give.Picture("Touch/InventoryCanUseItem");
        give.Object.Add<UseItemInteractionHintIcon>().interpolator = give.Fade(LevelDisplay.Quick, LevelDisplay.Quick);
    }

    private static RectTransform AddButton(Component rows, string name)
    {
        var row = Area(rows, $"{name}HintContent");
        row.Object.Add<CanvasGroup>();
        row.Object.Add<LayoutElement>().PreferredHeight = Row;
        var parts = row.Object.Add<HorizontalLayoutGroup>();
        parts.Stretch = false;
        parts.Spacing = 14f;
        parts.ChildAlignment = Alignment.Center;
        Area(row, $"{name}Button").Object.Add<HorizontalLayoutGroup>().Stretch = false;
        Area(row, $"{name}HintTitle").Words(36f, Cream, Alignment.Center, TextType.Body, TextStyle.Outline);
        return row;
    }

    /// <summary>Creates the interpolator that moves the prompt up while subtitles are shown.</summary>
    private static TInterpolator MakeRoom(RectTransform place, RectTransform panel)
    {
        var above = Area(place, "Above subtitles");
        above.AnchoredPosition = new Vector2(0f, Lift);
        panel.Object.Add<ControlledTransform>();
        var moves = panel.Object.Add<RectTransformPositionInterpolatee>();
        (moves.transformToModify, moves.targetTransform) = (panel.Get<ControlledTransform>(), above);
        return panel.Tween(LevelDisplay.Quick, LevelDisplay.Quick, moves);
    }
}
