using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Creates colour lookup tables for the final image: deeper shadows, stronger colours, and a slight tint from the world's palette.
/// </summary>
internal static class Glazes
{
    private const int Size = 16;
    private const float Contrast = 3.4f, Fullness = 1.07f, Breath = 0.12f;

    public static Texture3D Mix(Palette palette)
    {
        // In dark worlds, the contrast curve is centred on a darker tone, so that the image doesn't become black.
        var middle = 0.22f + 0.26f * palette.Daylight;
        Color shade = Tone(palette.ShadeWash), light = Tone(palette.LightWash);
        return Fill("Glaze", plain =>
        {
            var deep = new Color(Deepen(plain.r, middle), Deepen(plain.g, middle), Deepen(plain.b, middle));
            var grey = Grey(deep);
            var full = Color.LerpUnclamped(new Color(grey, grey, grey), deep, Fullness);
            return full * Color.Lerp(Color.White, Color.Lerp(shade, light, grey), Breath);
        });
    }

    /// <summary>Creates a blue lookup table for moonlight.</summary>
    public static Texture3D Moonlight() => Fill("Moonlight", static plain =>
        Color.Lerp(plain, new Color(0.62f, 0.78f, 1.12f) * Grey(plain), 0.7f));

    /// <summary>
    /// Creates a lookup table that looks like a hand-coloured photograph: dark tones become blue and bright tones gold, while saturated
    /// colours are kept.
    /// </summary>
    public static Texture3D HandColoured() => Fill("Hand-coloured", static plain =>
    {
        float grey = Grey(plain), most = Math.Max(plain.r, Math.Max(plain.g, plain.b)),
            least = Math.Min(plain.r, Math.Min(plain.g, plain.b));
        var full = most > 0f ? (most - least) / most : 0f;
        var night = Color.Lerp(plain, new Color(0.62f, 0.80f, 1.36f) * grey, 0.8f * Math.Clamp(1.9f - 2.2f * full, 0f, 1f));
        return Color.Lerp(night, plain * new Color(1.06f, 0.99f, 0.86f), Math.Clamp((grey - 0.32f) / 0.26f, 0f, 1f));
    });

    private static Texture3D Fill(string name, Func<Color, Color> paint)
    {
        var texels = new Color32[Size * Size * Size];
        for (var i = 0; i < texels.Length; i++)
            texels[i] = paint(new Color(i % Size, i / Size % Size, i / (Size * Size)) * (1f / (Size - 1f))).WithAlpha(1f);
        var table = new Texture3D(Size, Size, Size) { Name = name };
        table.SetPixels(texels);
        return table;
    }

    private static float Grey(Color color) => color.r * 0.30f + color.g * 0.59f + color.b * 0.11f;

    /// <summary>Normalizes the brightness of a tint, so that only its hue remains.</summary>
    private static Color Tone(Color wash) => wash * (3f / (wash.r + wash.g + wash.b));

    /// <summary>Applies an S-shaped contrast curve that keeps black and white and is steepest at the given tone.</summary>
    private static float Deepen(float tone, float middle)
    {
        float low = Bend(0f), high = Bend(1f);
        return (Bend(tone) - low) / (high - low);

        float Bend(float at) => 1f / (1f + MathF.Exp(Contrast * (middle - at)));
    }
}
