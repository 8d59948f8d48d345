using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The last glaze over a world's picture: deeper shadows, fuller colours, a breath of the world's own paint.</summary>
internal static class Glazes
{
    private const int Size = 16;
    private const float Contrast = 3.4f, Fullness = 1.07f, Breath = 0.12f;

    public static Texture3D Mix(Palette palette)
    {
        // Dark worlds deepen about a darker middle, or nothing would be left of them.
        var middle = 0.22f + 0.26f * palette.Daylight;
        Color shade = Tone(palette.ShadeWash), light = Tone(palette.LightWash);
        var texels = new Color32[Size * Size * Size];
        for (var i = 0; i < texels.Length; i++)
        {
            var plain = new Color(i % Size, i / Size % Size, i / (Size * Size)) * (1f / (Size - 1f));
            var deep = new Color(Deepen(plain.r, middle), Deepen(plain.g, middle), Deepen(plain.b, middle));
            var grey = deep.r * 0.30f + deep.g * 0.59f + deep.b * 0.11f;
            var full = Color.LerpUnclamped(new Color(grey, grey, grey), deep, Fullness);
            texels[i] = (full * Color.Lerp(Color.White, Color.Lerp(shade, light, grey), Breath)).WithAlpha(1f);
        }

        var glaze = new Texture3D(Size, Size, Size) { Name = "Glaze" };
        glaze.SetPixels(texels);
        return glaze;
    }

    /// <summary>The colour without its brightness.</summary>
    private static Color Tone(Color wash) => wash * (3f / (wash.r + wash.g + wash.b));

    /// <summary>A soft S through black and white, steepest in the middle.</summary>
    private static float Deepen(float tone, float middle)
    {
        float low = Bend(0f), high = Bend(1f);
        return (Bend(tone) - low) / (high - low);

        float Bend(float at) => 1f / (1f + MathF.Exp(Contrast * (middle - at)));
    }
}
