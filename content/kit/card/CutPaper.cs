using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Small flat pieces of paper for particles, each cut along a shape that is above 0 inside; x and y run from -1 to 1.</summary>
public static class CutPaper
{
    public static Material Material(string name, Func<float, float, float> shape) =>
        new("Level/Particle") { Name = name, MainTexture = Cut(name, shape) };

    private static Texture2D Cut(string name, Func<float, float, float> shape)
    {
        const int size = 64;
        var picture = new Texture2D(size, size, mips: true) { Name = name, Wrap = TextureWrap.Clamp, Filter = TextureFilter.SmoothMips };
        for (var y = 0; y < size; y++)
        {
            for (var x = 0; x < size; x++)
            {
                float u = (x + 0.5f) / size * 2f - 1f, v = (y + 0.5f) / size * 2f - 1f;
                var inside = shape(u, v);
                // The cut edge is lighter, and a fold runs down the middle.
                var tone = inside < 0.09f ? 1f : u > 0f ? 0.80f : 0.92f;
                picture.SetPixel(x, y, new Color(tone, tone, tone, Math.Clamp(inside * size * 0.35f, 0f, 1f)));
            }
        }

        return picture;
    }
}
