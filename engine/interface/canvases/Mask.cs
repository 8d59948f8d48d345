namespace Engine;

/// <summary>Cuts off what lies below its object and outside its rectangle; with an image on the same object, outside
/// the filled part of that image.</summary>
public sealed class Mask : Component
{
    [Serialized] private bool showImage = true;

    /// <summary>Whether the image that gives the mask its shape is seen itself.</summary>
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
