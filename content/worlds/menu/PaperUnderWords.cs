using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Shows a scrap of paper behind a text, if there is one. Its width fits the text in every language.</summary>
public sealed class PaperUnderWords : Component
{
    public TextElement words = null!;
    public Image paper = null!;

    /// <summary>Total width by which the paper extends beyond the text. If 0, the width of the paper doesn't depend on the text.</summary>
    public float margin;

    protected override void OnAfterFrame()
    {
        paper.Enabled = words.Enabled && words.Text.Length > 0;
        var area = (RectTransform)Transform;
        if (margin > 0f && paper.Enabled && area.SizeDelta.x != words.PreferredWidth + margin) area.SetWidth(words.PreferredWidth + margin);
    }
}
