using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Default textures for shader properties: plain colours, paper and spots.</summary>
internal static class PlainTextures
{
    private static readonly Dictionary<string, Texture2D> Textures = [];

    public static Texture2D White { get; } = Make(new Color32(255, 255, 255));

    /// <summary>A colour lookup table that leaves all colours unchanged.</summary>
    public static Texture3D Cube { get; } = MakeCube();

    /// <summary>Returns the default texture named in a shader's property declaration, created when first needed.</summary>
    public static Texture2D Of(string name)
    {
        if (Textures.TryGetValue(name, out var texture)) return texture;
        return Textures[name] = name switch
        {
            "black" => Make(new Color32(0, 0, 0)),
            "grey" => Make(new Color32(128, 128, 128)),
            "clear" => Make(new Color32(0, 0, 0, 0)),
            "grain" => PaperGrain.Make(),
            "spot" => MakeSpot(soft: 0.4f),
            "blot" => MakeSpot(soft: 0.1f),
            "puddle" => MakePuddle(),
            _ => White,
        };
    }

    private static Texture2D Make(Color32 color)
    {
        var texture = new Texture2D(1, 1);
        texture.SetPixels([color]);
        return texture;
    }

    /// <summary>Creates a round spot. <paramref name="soft"/> is the width of its soft edge.</summary>
    private static Texture2D MakeSpot(float soft)
    {
        const int size = 64;
        var texture = new Texture2D(size, size) { Wrap = TextureWrap.Clamp };
        for (var i = 0; i < size * size; i++)
        {
            float x = (i % size + 0.5f) / size * 2f - 1f, y = (i / size + 0.5f) / size * 2f - 1f;
            texture.SetPixel(i % size, i / size, Color.White.WithAlpha(Math.Clamp((1f - MathF.Sqrt(x * x + y * y)) / soft, 0f, 1f)));
        }

        return texture;
    }

    /// <summary>Creates the default texture for spreading puddles, which have an irregular, lobed edge.</summary>
    private static Texture2D MakePuddle()
    {
        const int size = 128;
        var texture = new Texture2D(size, size) { Wrap = TextureWrap.Clamp };
        for (var i = 0; i < size * size; i++)
        {
            float x = (i % size + 0.5f) / size * 2f - 1f, y = (i / size + 0.5f) / size * 2f - 1f;
            var turn = MathF.Atan2(y, x);
            var rim = 0.74f + 0.10f * MathF.Sin(turn * 3f + 0.7f) + 0.07f * MathF.Sin(turn * 7f) + 0.04f * MathF.Sin(turn * 11f + 2f);
            var away = MathF.Sqrt(x * x + y * y) / rim;
            texture.SetPixel(i % size, i / size, new Color(0f, Math.Clamp((1f - away) * 6f, 0f, 1f), Math.Clamp(away * 0.95f, 0f, 1f)));
        }

        return texture;
    }

    private static Texture3D MakeCube()
    {
        Span<Color32> corners = stackalloc Color32[8];
        for (var i = 0; i < 8; i++) corners[i] = new Color32((byte)((i & 1) * 255), (byte)((i >> 1 & 1) * 255), (byte)((i >> 2) * 255));
        var texture = new Texture3D(2, 2, 2);
        texture.SetPixels(corners);
        return texture;
    }
}
