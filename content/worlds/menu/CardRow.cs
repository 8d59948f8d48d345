using System;
using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Keeps a row that scrolls as long as the cards that hang in it.</summary>
public sealed class CardRow : Component
{
    public HorizontalLayoutGroup cards = null!;

    protected override void OnAfterFrame()
    {
        var row = (RectTransform)Transform;
        var width = Math.Max(cards.PreferredWidth, ((RectTransform)row.Parent!).Rect.width);
        if (row.SizeDelta.x != width) row.SetWidth(width);
    }
}
