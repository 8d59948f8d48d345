using Engine;
using QuenbyCore.Rendering;

/// <summary>Replaces each colour of a camera's image with one from a lookup table.</summary>
public sealed class ColorCorrectionMultiLookup : ShaderImageEffectCommandBuffer
{
    public Texture3D? lookupTexture;
    public string scaleName = "_Scale";
    public string offsetName = "_Offset";
    public string lookupTextureName = "_ClutTex";

    public override int BlitShaderPass => 1;

    protected override void SetupMaterial(Material material)
    {
        base.SetupMaterial(material);
        if (lookupTexture.Exists()) lookupTexture.SetUp(material, scaleName, offsetName, lookupTextureName);
    }
}
