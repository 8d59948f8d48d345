namespace Engine;

/// <summary>A texture that cameras and effects can draw into.</summary>
public sealed class RenderTexture : Texture
{
}
