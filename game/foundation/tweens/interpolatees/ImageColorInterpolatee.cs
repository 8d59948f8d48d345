using Engine;

/// <summary>Lets a tween blend the colour of a UI image.</summary>
public sealed class ImageColorInterpolatee : SetAtStartInterpolatee
{
    public Image image = null!;
    public Color originColor;
    public Color destinationColor;

    protected override void Apply(float value)
    {
        if (!image.IsDestroyed) image.Color = Color.Lerp(originColor, destinationColor, value);
    }
}
