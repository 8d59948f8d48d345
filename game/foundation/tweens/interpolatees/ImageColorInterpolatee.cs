using Engine;

/// <summary>Blends the colour of a picture of the interface.</summary>
public sealed class ImageColorInterpolatee : SetAtStartInterpolatee
{
    [Serialized] internal Image? image;
    [Serialized] internal Color originColor;
    [Serialized] internal Color destinationColor;

    protected override void Apply(float value) => image!.Color = Color.Lerp(originColor, destinationColor, value);
}
