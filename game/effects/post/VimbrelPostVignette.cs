using Engine;

/// <summary>Tints the edges of the image while the hero uses the inventory, fights or is injured.</summary>
[PostEffect(typeof(VimbrelPostVignetteRenderer), PostPlace.Vignette)]
public sealed class VimbrelPostVignette : PostEffect
{
    public PostParameter<Texture?> vignetteTexture = new(null);
    public PostParameter<Color> mainColor = new(new Color(1f / 255f, 47f / 255f, 62f / 255f));
    public PostParameter<Color> inventoryColor = new(new Color(0.0302768f, 30f / 255f, 0.0731955f));
    public PostParameter<float> inventoryFactor = new(0f);
    public PostParameter<Color> combatColor = new(new Color(41f / 255f, 26f / 255f, 18f / 255f));
    public PostParameter<float> combatFactor = new(0f);
    public PostParameter<Color> hurtColor = new(new Color(101f / 255f, 0f, 0f));
    public PostParameter<float> hurtFactor = new(0f);
}
