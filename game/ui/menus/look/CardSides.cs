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
        // In right-to-left languages, a button's icon is on the right of its text, so the order of the icon and the text is reversed.
        if (group is HorizontalLayoutGroup row) row.IsReversed = !row.IsReversed;
    }

    /// <summary>
    /// Returns the alignment with left and right swapped. In the enum, each row (top, middle, bottom) consists of left, centre and right,
    /// in this order.
    /// </summary>
    private static Alignment Mirror(Alignment side) => side + (1 - (int)side % 3) * 2;
}
