using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Creates textures of small pieces of paper for particles. A shape is a function of x and y (-1 to 1) that is above 0 inside the piece.
/// </summary>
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
            // The edge of the piece of paper is lighter, like cut card, and a fold runs down its middle.
            var tone = inside < 0.09f ? 1f : x > 0f ? 0.80f : 0.92f;
            return new Color(tone, tone, tone, Math.Clamp(inside * size * 0.35f, 0f, 1f));
        }, size);
    }
}
