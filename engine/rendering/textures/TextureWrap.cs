namespace Engine;

/// <summary>How a texture continues outside its borders.</summary>
public enum TextureWrap
{
    Repeat,
    Clamp,
    Mirror,
}
