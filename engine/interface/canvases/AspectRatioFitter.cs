namespace Engine;

/// <summary>Keeps its rectangle at a fixed aspect ratio.</summary>
public sealed class AspectRatioFitter : Component
{
    [Serialized] private AspectMode mode = AspectMode.FitInParent;
    [Serialized] private float aspectRatio = 1f;
    private bool fitting;

    public AspectMode Mode
    {
        get => mode;
        set
        {
            mode = value;
            Fit();
        }
    }

    /// <summary>Width divided by height. With 0 or less, the rectangle isn't changed.</summary>
    public float AspectRatio
    {
        get => aspectRatio;
        set
        {
            aspectRatio = value;
            Fit();
        }
    }

    protected internal override void OnEnabled()
    {
        RectTransform.Demand(this);
        Fit();
    }

    protected internal override void OnSizeChanged() => Fit();
    protected internal override void OnParentChanged() => Fit();

    private void Fit()
    {
        // Callers without an image may set a ratio of 0 or NaN.
        if (fitting || !(aspectRatio > 0f) || !IsActiveAndEnabled || Transform is not RectTransform rectangle) return;
        fitting = true;
        switch (mode)
        {
            case AspectMode.WidthControlsHeight:
                rectangle.SetHeight(rectangle.Rect.width / aspectRatio);
                break;
            case AspectMode.HeightControlsWidth:
                rectangle.SetWidth(rectangle.Rect.height * aspectRatio);
                break;
            case AspectMode.FitInParent or AspectMode.EnvelopeParent when rectangle.Parent is RectTransform parent:
                var around = parent.Rect.Size;
                var wide = around.x < around.y * aspectRatio == (mode == AspectMode.FitInParent);
                var size = wide ? new Vector2(around.x, around.x / aspectRatio) : new Vector2(around.y * aspectRatio, around.y);
                // The anchors are stretched over the parent, so that this rectangle is notified when the parent's size changes.
                rectangle.SetAnchors(Vector2.Zero, Vector2.One, (around - size) * 0.5f, (size - around) * 0.5f);
                break;
        }

        fitting = false;
    }
}
