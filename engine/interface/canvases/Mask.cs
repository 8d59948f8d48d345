namespace Engine;

/// <summary>
/// Hides the parts of its children that lie outside its rectangle. If there is an image on the same object, only the filled part of that
/// image counts.
/// </summary>
public sealed class Mask : Component
{
    [Serialized] private bool showImage = true;

    /// <summary>Whether the image that defines the mask's area is visible itself.</summary>
    public bool ShowImage
    {
        get => showImage;
        set
        {
            showImage = value;
            Canvases.MarkChanged(Transform);
        }
    }

    internal Rect Area => Holder.Graphic is Image image ? image.FilledArea : Holder.Rect;

    private RectTransform Holder => (RectTransform)Transform;

    protected internal override void OnEnabled()
    {
        RectTransform.Demand(this);
        if (Transform is RectTransform area) area.Mask = this;
        Canvases.MarkChanged(Transform);
    }

    protected internal override void OnDisabled()
    {
        if (Transform is RectTransform area) area.Mask = null;
        Canvases.MarkChanged(Transform);
    }

    protected internal override void OnSizeChanged() => Canvases.MarkChanged(Transform);
}
