using Engine;

/// <summary>Swaps left and right on a card for languages that are read from right to left.</summary>
public sealed class CardSides : Component
{
    public RectTransform[] parts = [];

    private bool isMirrored;

    protected override void OnStart()
    {
        LocalizationManager.OnLanguageChanged += Refresh;
        Refresh();
    }

    private void Refresh()
    {
        if (isMirrored == LocalizationManager.IsRightToLeftText) return;
        isMirrored = !isMirrored;
        foreach (var part in parts)
            if (part.Exists()) Mirror(part);
    }

    private static void Mirror(RectTransform part)
    {
        Vector2 min = part.AnchorMin, max = part.AnchorMax, offsetMin = part.OffsetMin, offsetMax = part.OffsetMax;
        part.Pivot = new Vector2(1f - part.Pivot.x, part.Pivot.y);
        part.SetAnchors(new Vector2(1f - max.x, min.y), new Vector2(1f - min.x, max.y), new Vector2(-offsetMax.x, offsetMin.y),
            new Vector2(-offsetMin.x, offsetMax.y));
        if (part.Get<TextElement>() is { } text) text.Alignment = Mirror(text.Alignment);
        if (part.Get<LayoutGroup>() is not { } group) return;
        group.ChildAlignment = Mirror(group.ChildAlignment);
        // The icon of a button is placed in front of its text, so their order is reversed, too.
        if (group is HorizontalLayoutGroup row) row.IsReversed = !row.IsReversed;
    }

    /// <summary>Swaps left and right. In the enum, the right alignment of each row (top, middle, bottom) is the left one plus 2.</summary>
    private static Alignment Mirror(Alignment side) => side + (1 - (int)side % 3) * 2;
}
