using System;

namespace Engine;

/// <summary>A texture that cameras and effects can draw into.</summary>
public sealed class RenderTexture : Texture
{
    public RenderTexture(int width, int height, int depthBits = 24, TextureFormat format = TextureFormat.Rgba32)
    {
        if (width <= 0 || height <= 0) throw new ArgumentOutOfRangeException(nameof(width), "A texture needs a size above 0.");
        Width = width;
        Height = height;
        DepthBits = depthBits;
        Format = format;
        Wrap = TextureWrap.Clamp;
    }

    public TextureFormat Format { get; }

    /// <summary>0, or 24 with 8 bits of stencil.</summary>
    public int DepthBits { get; }

    /// <summary>Copies what has been drawn into a readable picture.</summary>
    public Texture2D ReadBack() => throw new NotImplementedException();

    public byte[] EncodePng() => ReadBack().EncodePng();
}
