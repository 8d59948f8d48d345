using Engine;

internal static class LookupTextures
{
    /// <summary>The outer texels' middles stand for 0 and 1.</summary>
    public static void SetUp(this Texture3D texture, Material material, string scaleName, string offsetName, string textureName)
    {
        float size = texture.Width;
        material.SetFloat(scaleName, (size - 1f) / size);
        material.SetFloat(offsetName, 1f / (2f * size));
        material.SetTexture(textureName, texture);
    }
}
