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
        return Fill("Glaze", plain =>
        {
            var deep = new Color(Deepen(plain.r, middle), Deepen(plain.g, middle), Deepen(plain.b, middle));
            var grey = Grey(deep);
            var full = Color.LerpUnclamped(new Color(grey, grey, grey), deep, Fullness);
            return full * Color.Lerp(Color.White, Color.Lerp(shade, light, grey), Breath);
        });
    }

    /// <summary>Blue glass, as theatres hang it before a lamp for the moon.</summary>
    public static Texture3D Moonlight() => Fill("Moonlight", static plain =>
        Color.Lerp(plain, new Color(0.62f, 0.78f, 1.12f) * Grey(plain), 0.7f));

    /// <summary>Yellowed paper, and ink that has gone brown.</summary>
    public static Texture3D Photograph() => Fill("Photograph", static plain =>
        Color.Lerp(plain, new Color(1.08f, 0.94f, 0.74f) * (0.05f + 0.93f * Grey(plain)), 0.42f));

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
