using System;

namespace Engine;

/// <summary>
/// Creates the texture for the surface of card: soft clouds, fine grain and a few fibres. The texture repeats without visible seams.
/// </summary>
internal static class PaperGrain
{
    private const int Size = 256;
    private const int Fibres = 900;

    /// <summary>Number of times that the grain texture repeats per metre of card. Must match "paint.glsl".</summary>
    private const float Repeats = 0.4f;

    public static Texture2D Make()
    {
        var random = new RandomSource(7);
        var height = new float[Size * Size];
        AddNoise(height, random, cell: 32, strength: 0.10f);
        AddNoise(height, random, cell: 8, strength: 0.10f);
        AddNoise(height, random, cell: 1, strength: 0.16f);
        for (var i = 0; i < Fibres; i++) AddFibre(height, random);

        var texels = new Color32[height.Length];
        for (var i = 0; i < texels.Length; i++)
        {
            var shade = (byte)Math.Clamp((int)((0.5f + height[i]) * 255f), 0, 255);
            texels[i] = new Color32(shade, shade, shade);
        }

        var texture = new Texture2D(Size, Size, TextureFormat.Rgba32, mips: true) { Name = "Paper grain" };
        texture.SetPixels(texels);
        return texture;
    }

    /// <summary>
    /// Returns one mipmap level of the card's texture for a whole view, because all card is at about the same distance. The level is
    /// slightly higher than flat surfaces need, because some are slanted. A lower texture quality raises it further, so that distant card
    /// changes with the quality, too.
    /// </summary>
    public static float Level(in Matrix4x4 projection, int height) => Fitting(in projection, height) + Display.TextureMipLimit;

    private static float Fitting(in Matrix4x4 projection, int height)
    {
        const float aslant = 0.4f;
        // A perspective view shows near and far card at the same time, so a medium mipmap level of the grain texture is used.
        if (projection.m33 == 0f) return 1f;
        var metresPerPixel = 2f / (projection.m11 * height);
        return Math.Max(MathF.Round(MathF.Log2(Size * Repeats * metresPerPixel) + aslant), 0f);
    }

    private static void AddNoise(float[] height, RandomSource random, int cell, float strength)
    {
        var count = Size / cell;
        var corners = new float[count * count];
        for (var i = 0; i < corners.Length; i++) corners[i] = random.Range(-strength, strength);
        for (var y = 0; y < Size; y++)
        {
            for (var x = 0; x < Size; x++)
            {
                int left = x / cell, low = y / cell, right = (left + 1) % count, high = (low + 1) % count;
                float u = Soft(x % cell / (float)cell), v = Soft(y % cell / (float)cell);
                var bottom = corners[low * count + left] * (1f - u) + corners[low * count + right] * u;
                var top = corners[high * count + left] * (1f - u) + corners[high * count + right] * u;
                height[y * Size + x] += bottom * (1f - v) + top * v;
            }
        }
    }

    /// <summary>Adds a short curved fibre, which is lighter or darker than the paper around it.</summary>
    private static void AddFibre(float[] height, RandomSource random)
    {
        float x = random.Range(0f, Size), y = random.Range(0f, Size), turn = random.Range(0f, MathF.Tau),
            bend = random.Range(-0.12f, 0.12f);
        var shade = random.Range(-0.14f, 0.16f);
        for (var step = random.Range(6, 22); step > 0; step--)
        {
            height[((int)y + Size) % Size * Size + ((int)x + Size) % Size] += shade;
            turn += bend;
            x += MathF.Cos(turn);
            y += MathF.Sin(turn);
        }
    }

    private static float Soft(float t) => t * t * (3f - 2f * t);
}
