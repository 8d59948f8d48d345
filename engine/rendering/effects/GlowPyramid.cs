using System;

namespace Engine;

/// <summary>
/// Draws a glow around bright areas. The image is scaled down several times, and the copies are added to one another while they are scaled
/// up again.
/// </summary>
public static class GlowPyramid
{
    private const int MostLevels = 12;
    private const float Strength = 0.3f;
    private static readonly ShaderProperty[] Down = MakeNames("_BloomMipDown");
    private static readonly ShaderProperty[] Up = MakeNames("_BloomMipUp");
    private static readonly ShaderProperty Result = "_BloomTex", Params = "_Params", SampleScale = "_SampleScale",
        Settings = "_Bloom_Settings", Tint = "_Bloom_Color", Share = "_Share";
    private static readonly RenderTexture?[] Small = new RenderTexture?[MostLevels];
    private static readonly RenderTexture?[] Large = new RenderTexture?[MostLevels];

    /// <summary>Draws the context's image with its glow.</summary>
    /// <param name="sheet">A material whose shader has four passes: extract bright areas, scale down, scale up, combine.</param>
    /// <param name="clamp">The maximum brightness. Brighter areas are limited to this value.</param>
    /// <param name="diffusion">How far the glow spreads, from 1 to 10.</param>
    /// <param name="anamorphicRatio">Stretches the glow vertically (-1) or horizontally (1).</param>
    /// <param name="fast">Whether to use a faster method that reads fewer texels.</param>
    public static void Draw(PostContext context, Material sheet, float intensity, float clamp, float diffusion, float anamorphicRatio,
        Color color, bool fast)
    {
        var ratio = Math.Clamp(anamorphicRatio, -1f, 1f);
        // A quarter of the image's width and height is enough, because each pixel is calculated from four interpolated reads, which cover 4
        // × 4 pixels.
        var width = (int)(context.Width / (4f - Math.Max(-ratio, 0f) * 2f));
        var height = (int)(context.Height / (4f - Math.Max(ratio, 0f) * 2f));
        // A larger screen needs more steps for the same spread.
        var reach = MathF.Log2(Math.Max(width, height)) + Math.Min(diffusion, 10f) - 10f;
        var levels = Math.Clamp((int)reach, 1, MostLevels);
        sheet.SetKeyword("BLOOM", !fast);
        sheet.SetKeyword("BLOOM_LOW", fast);
        sheet.SetVector(Params, new Vector4(clamp, 1.2f, 0.2f));
        sheet.SetFloat(SampleScale, 0.5f + reach - MathF.Floor(reach));
        sheet.SetVector(Settings, new Vector4(0f, intensity * Strength, 0f, levels));
        sheet.SetColor(Tint, color);

        Texture source = context.Source;
        for (var i = 0; i < levels; i++)
        {
            Small[i] = context.GetTemporary(width, height);
            context.Draw(source, Small[i]!, sheet, i == 0 ? 0 : 1);
            ShaderGlobals.SetTexture(Down[i], Small[i]);
            source = Small[i]!;
            (width, height) = (width / 2, height / 2);
        }

        for (var i = levels - 2; i >= 0; i--)
        {
            Large[i] = context.GetTemporary(Small[i]!.Width, Small[i]!.Height);
            ShaderGlobals.SetTexture(Result, Small[i]);
            // The largest copy of the image counts twice, to make up for the missing copy at half size.
            sheet.SetFloat(Share, i == 0 ? 2f : 1f);
            context.Draw(source, Large[i]!, sheet, 2);
            ShaderGlobals.SetTexture(Up[i], Large[i]);
            source = Large[i]!;
        }

        if (context.NextTakesGlow)
        {
            context.LeaveGlow((RenderTexture)source, color * (intensity * Strength));
            if (levels > 1) Large[0] = null;
            else Small[0] = null;
        }
        else
        {
            ShaderGlobals.SetTexture(Result, source);
            context.Draw(sheet, 3);
        }

        for (var i = 0; i < levels; i++)
        {
            Return(context, ref Small[i]);
            Return(context, ref Large[i]);
        }
    }

    private static void Return(PostContext context, ref RenderTexture? texture)
    {
        if (texture is not null) context.ReleaseTemporary(texture);
        texture = null;
    }

    private static ShaderProperty[] MakeNames(string name)
    {
        var names = new ShaderProperty[MostLevels];
        for (var i = 0; i < names.Length; i++) names[i] = name + i.ToString(System.Globalization.CultureInfo.InvariantCulture);
        return names;
    }
}
