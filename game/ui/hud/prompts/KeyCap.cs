using System;
using Engine;

/// <summary>Adapts the width of a key icon to the name in it. The icon is never narrower than high.</summary>
public sealed class KeyCap : Component
{
    public TextElement text = null!;

    /// <summary>Layout element that reports the width of the icon to the surrounding layout.</summary>
    public LayoutElement? room;

    /// <summary>Sum of the free space on the left and the right side.</summary>
    public float margin = 28f;

    public void Fit()
    {
        var area = (RectTransform)Transform;
        var width = MathF.Max(area.Rect.height, text.PreferredWidth + margin);
        area.SetWidth(width);
        if (room.Exists()) room.PreferredWidth = width;
    }
}
