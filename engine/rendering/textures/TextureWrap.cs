namespace Engine;

/// <summary>What lies outside a texture.</summary>
public enum TextureWrap
{
    Repeat,
    Clamp,
    Mirror,
}
