using Engine;

/// <summary>Takes the colour out of everything but what bears the stencil's mark.</summary>
[PostEffect(typeof(VimbrelPostGreyscaleRenderer), PostPlace.Greyscale)]
public sealed class VimbrelPostGreyscale : PostEffect
{
    public PostParameter<float> greyScaleIntensity = new(0f);
    public PostParameter<int> stencil = new(2);
    public PostParameter<int> stencilMask = new(2);

    protected override bool IsEnabled => base.IsEnabled && greyScaleIntensity > 0f;
}
