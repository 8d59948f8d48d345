using Engine;

/// <summary>Adapts the width of a background image to a text.</summary>
public sealed class ScaleByText : Component
{
    public TextElement text = null!;

    /// <summary>The text width for which the image was designed.</summary>
    public float startValue;

    public float minRatio = 1f;
    public float maxRatio = 10f;

    /// <summary>
    /// Whether the image's width keeps its original proportion to the width of the text. Otherwise, the image is exactly as wide as the
    /// text.
    /// </summary>
    public bool useRatio = true;

    private Vector2? orgSize;

    public bool IsDirty { get; set; }

    public void Resize()
    {
        if (Transform is not RectTransform area || !text.Exists()) return;
        var size = orgSize ??= area.Rect.Size;
        text.RebuildNow();
        Canvases.UpdateNow();
        var width = text.PreferredWidth;
        var ratio = width / startValue;
        area.SetWidth(!useRatio ? width : ratio > minRatio && ratio < maxRatio ? ratio * size.x : size.x);
    }

    protected override void OnStart() => orgSize ??= (Transform as RectTransform)?.Rect.Size;
}
