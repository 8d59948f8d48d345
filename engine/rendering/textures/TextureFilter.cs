namespace Engine;

/// <summary>How a texture is read between its texels.</summary>
public enum TextureFilter
{
    Nearest,
    Smooth,

    /// <summary>Smooth, and also between the smaller copies.</summary>
    SmoothMips,
}
