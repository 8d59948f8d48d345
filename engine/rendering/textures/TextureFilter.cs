namespace Engine;

/// <summary>How colours between texels are calculated.</summary>
public enum TextureFilter
{
    Nearest,
    Smooth,

    /// <summary>Like <see cref="Smooth"/>, but also interpolates between mipmap levels.</summary>
    SmoothMips,
}
