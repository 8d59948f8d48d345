using System;
using Engine;

/// <summary>Adapts a key icon's width to the name of the key. The icon is never narrower than high.</summary>
public sealed class KeyCap : Component
{
    public TextElement text = null!;

    /// <summary>Reports the width of the icon to the surrounding layout.</summary>
    public LayoutElement? room;

    /// <summary>Free space on the left and right side together.</summary>
    public float margin = 28f;

    public void Fit()
    {
        var area = (RectTransform)Transform;
        var width = MathF.Max(area.Rect.height, text.PreferredWidth + margin);
        area.SetWidth(width);
        if (room.Exists()) room.PreferredWidth = width;
    }
}
