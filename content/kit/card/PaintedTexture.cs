using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Small pictures that are painted texel by texel; x and y run from -1 to 1, from the lower left.</summary>
internal static class PaintedTexture
{
    public static Texture2D Paint(string name, Func<float, float, Color> color, int size = 64)
    {
        var picture = Make(name, size, size);
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
                picture.SetPixel(x, y, color((x + 0.5f) / size * 2f - 1f, (y + 0.5f) / size * 2f - 1f));
        return picture;
    }

    /// <summary>White, and as dense as it says at each place.</summary>
    public static Texture2D Fade(string name, Func<float, float, float> density, int size = 64) =>
        Paint(name, (x, y) => new Color(1f, 1f, 1f, Math.Clamp(density(x, y), 0f, 1f)), size);

    /// <summary>An empty one, as <see cref="TextureImport.NextAsset"/> wants it: what is seen from near and far has smaller copies.
    /// </summary>
    public static Texture2D Make(string name, int width, int height)
    {
        var isScaled = TextureImport.NextAsset != TextureImport.TextureAsset.None;
        TextureImport.NextAsset = TextureImport.TextureAsset.None;
        return new Texture2D(width, height, mips: isScaled)
        {
            Name = name, Wrap = TextureWrap.Clamp, Filter = isScaled ? TextureFilter.SmoothMips : TextureFilter.Smooth,
            // The sheets of the interface would fill 30 megabytes for nobody.
            IsReadable = false
        };
    }
}
