using Engine;

/// <summary>Removes the colour from the image, except from objects that are marked in the stencil buffer.</summary>
[PostEffect(typeof(VimbrelPostGreyscaleRenderer), PostPlace.Greyscale)]
public sealed class VimbrelPostGreyscale : PostEffect
{
    public PostParameter<float> greyScaleIntensity = new(0f);
    public PostParameter<int> stencil = new(2);
    public PostParameter<int> stencilMask = new(2);

    protected override bool IsEnabled => base.IsEnabled && greyScaleIntensity > 0f;
}
