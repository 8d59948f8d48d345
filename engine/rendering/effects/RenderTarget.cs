namespace Engine;

/// <summary>Names what a command buffer reads or draws into: the camera's picture, a temporary texture by id, or a texture.</summary>
public readonly struct RenderTarget
{
    private RenderTarget(Texture? texture, int temporary)
    {
        Texture = texture;
        Temporary = temporary;
    }

    /// <summary>The picture that the buffer's camera is drawing.</summary>
    public static RenderTarget Camera => default;

    internal Texture? Texture { get; }
    internal int Temporary { get; }
    internal bool IsCamera => Texture is null && Temporary == 0;

    public static implicit operator RenderTarget(Texture texture) => new(texture, 0);
    public static implicit operator RenderTarget(ShaderProperty temporary) => new(null, temporary.Id);
    public static implicit operator RenderTarget(int temporary) => new(null, temporary);
    public static implicit operator RenderTarget(string temporary) => new(null, ShaderProperty.Of(temporary));
}
