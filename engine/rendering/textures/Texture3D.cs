using System;

namespace Engine;

/// <summary>A block of colours, such as a lookup cube for colour grading.</summary>
public sealed class Texture3D : Texture
{
    public Texture3D(int width, int height, int depth)
    {
        Width = width;
        Height = height;
        Depth = depth;
        Wrap = TextureWrap.Clamp;
    }

    public int Depth { get; }

    /// <summary>Replaces all texels: x runs fastest, then y, then z.</summary>
    public void SetPixels(ReadOnlySpan<Color32> texels) => throw new NotImplementedException();
}
