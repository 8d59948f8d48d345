using System;
using Engine;

/// <summary>Keeps a key's cap as wide as the name on it, and never narrower than high.</summary>
public sealed class KeyCap : Component
{
    public TextElement text = null!;

    /// <summary>Tells the layout around the sign.</summary>
    public LayoutElement? room;

    /// <summary>Left free on both sides together.</summary>
    public float margin = 28f;

    public void Fit()
    {
        var area = (RectTransform)Transform;
        var width = MathF.Max(area.Rect.height, text.PreferredWidth + margin);
        area.SetWidth(width);
        if (room.Exists()) room.PreferredWidth = width;
    }
}
