namespace Engine;

/// <summary>A picture on the graphics card. Its first row is the lowest.</summary>
public abstract class Texture : EngineObject
{
    public int Width { get; private protected set; }
    public int Height { get; private protected set; }
    public TextureFilter Filter { get; set; } = TextureFilter.Smooth;
    public TextureWrap Wrap { get; set; } = TextureWrap.Repeat;

    /// <summary>Shifts the choice of the smaller copies: above 0 softer, below 0 sharper.</summary>
    public float MipBias { get; set; }
}
