using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>A scrap of paper that is there with its words, and as long as they are in every language.</summary>
public sealed class PaperUnderWords : Component
{
    public TextElement words = null!;
    public Image paper = null!;

    /// <summary>What the paper is longer than its words; without it, it keeps its size.</summary>
    public float margin;

    protected override void OnAfterFrame()
    {
        paper.Enabled = words.Enabled && words.Text.Length > 0;
        var area = (RectTransform)Transform;
        if (margin > 0f && paper.Enabled && area.SizeDelta.x != words.PreferredWidth + margin) area.SetWidth(words.PreferredWidth + margin);
    }
}
