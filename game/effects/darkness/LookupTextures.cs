using Engine;

internal static class LookupTextures
{
    /// <summary>
    /// Passes a lookup texture to a material, with a scale and an offset that map the values 0 and 1 to the centres of the outermost
    /// texels.
    /// </summary>
    public static void SetUp(this Texture3D texture, Material material, string scaleName, string offsetName, string textureName)
    {
        float size = texture.Width;
        material.SetFloat(scaleName, (size - 1f) / size);
        material.SetFloat(offsetName, 1f / (2f * size));
        material.SetTexture(textureName, texture);
    }
}
