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
        TextureImport.NextAsset = TextureImport.TextureAsset.TwoAndAHalfDimension;
        return PaintedTexture.Paint(name, (x, y) =>
        {
            var inside = shape(x, y);
            // The cut edge is lighter, and a fold runs down the middle.
            var tone = inside < 0.09f ? 1f : x > 0f ? 0.80f : 0.92f;
            return new Color(tone, tone, tone, Math.Clamp(inside * size * 0.35f, 0f, 1f));
        }, size);
    }
}
