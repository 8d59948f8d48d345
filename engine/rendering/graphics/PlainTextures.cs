using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>One-coloured textures for shaders whose own one is missing.</summary>
internal static class PlainTextures
{
    private static readonly Dictionary<string, Texture2D> Textures = new()
    {
        ["white"] = Make(new Color32(255, 255, 255)),
        ["black"] = Make(new Color32(0, 0, 0)),
        ["grey"] = Make(new Color32(128, 128, 128)),
        ["clear"] = Make(new Color32(0, 0, 0, 0)),
    };

    public static Texture2D White => Textures["white"];

    /// <summary>A lookup cube that changes no colour.</summary>
    public static Texture3D Cube { get; } = MakeCube();

    public static Texture2D Of(string name) => Textures.GetValueOrDefault(name) ?? White;

    private static Texture2D Make(Color32 color)
    {
        var texture = new Texture2D(1, 1);
        texture.SetPixels([color]);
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
