using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Creates small textures by calling a function for each texel. Its parameters x and y run from -1 to 1, starting at the lower left.
/// </summary>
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

    /// <summary>Creates a white texture whose transparency is given by a function.</summary>
    public static Texture2D Fade(string name, Func<float, float, float> density, int size = 64) =>
        Paint(name, (x, y) => new Color(1f, 1f, 1f, Math.Clamp(density(x, y), 0f, 1f)), size);

    /// <summary>
    /// Creates an empty texture. To get mipmaps, for textures that are seen at different distances, set
    /// <see cref="TextureImport.NextAsset"/> before the call.
    /// </summary>
    public static Texture2D Make(string name, int width, int height)
    {
        var isScaled = TextureImport.NextAsset != TextureImport.TextureAsset.None;
        TextureImport.NextAsset = TextureImport.TextureAsset.None;
        return new Texture2D(width, height, mips: isScaled)
        {
            Name = name, Wrap = TextureWrap.Clamp, Filter = isScaled ? TextureFilter.SmoothMips : TextureFilter.Smooth,
            // The pixels are never read back. Not keeping them in memory saves about 30 MB for the interface's texture sheets.
            IsReadable = false
        };
    }
}
