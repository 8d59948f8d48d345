using Engine;

/// <summary>Darkens the image, except where light falls.</summary>
[PostEffect(typeof(VimbrelPostDarknessLightRenderer), PostPlace.DarknessLight)]
public sealed class VimbrelPostDarknessLight : PostEffect
{
    public PostParameter<Color> lightColor = new(Color.White);
    public PostParameter<float> darknessFactor = new(0f);

    /// <summary>Brightness of the light shafts.</summary>
    public PostParameter<float> lightnessFactor = new(0f);
    public PostParameter<float> overBoost = new(1f);
}
