namespace Engine;

/// <summary>What a command buffer reads or draws into: the camera's image, a named temporary texture, or any other texture.</summary>
public readonly struct RenderTarget
{
    private RenderTarget(Texture? texture, int temporary, bool isNothing)
    {
        Texture = texture;
        Temporary = temporary;
        IsNothing = isNothing;
    }

    /// <summary>The image that the command buffer's camera is drawing.</summary>
    public static RenderTarget Camera => default;

    /// <summary>No image, for effects without a source.</summary>
    public static RenderTarget Nothing => new(null, 0, true);

    internal Texture? Texture { get; }
    internal int Temporary { get; }
    internal bool IsNothing { get; }

    public static implicit operator RenderTarget(Texture? texture) => new(texture, 0, texture is null);
    public static implicit operator RenderTarget(ShaderProperty temporary) => new(null, temporary.Id, false);
    public static implicit operator RenderTarget(int temporary) => new(null, temporary, false);
    public static implicit operator RenderTarget(string temporary) => new(null, ShaderProperty.Of(temporary), false);
}
