/*
 * Holds the glow settings that VimbrelPostGlowRenderer hands on for drawing.
 */
using Engine;

/// <summary>Adds a glow around bright areas of the image.</summary>
[PostEffect(typeof(VimbrelPostGlowRenderer), PostPlace.Glow)]
public sealed class VimbrelPostGlow : PostEffect
{
    public PostParameter<float> intensity = new(0f);
    public PostParameter<float> clamp = new(65472f);
    public PostParameter<float> diffusion = new(7f);
    public PostParameter<float> anamorphicRatio = new(0f);
    public PostParameter<Color> color = new(Color.White);
    public PostParameter<bool> fastMode = new(false);

    /// <summary>
    /// With the default intensity of 0 the effect stays off until a higher value is set.
    /// </summary>
    protected override bool IsEnabled => base.IsEnabled && intensity > 0f;
}
