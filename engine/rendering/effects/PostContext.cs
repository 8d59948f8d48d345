using System;

namespace Engine;

/// <summary>What an effect of the post chain works with: the picture so far, and where the next one goes.</summary>
public sealed class PostContext
{
    public Camera Camera { get; internal set; } = null!;
    public RenderTexture Source { get; internal set; } = null!;
    public RenderTexture Destination { get; internal set; } = null!;
    public int Width => Source.Width;
    public int Height => Source.Height;

    /// <summary>The one material that this chain keeps for a shader.</summary>
    public Material Sheet(string shader) => throw new NotImplementedException();

    /// <summary>Draws the source through a material over the whole destination.</summary>
    public void Draw(Material sheet, int pass = 0) => Draw(Source, Destination, sheet, pass);

    public void Draw(Texture source, RenderTexture destination, Material sheet, int pass = 0) => throw new NotImplementedException();

    /// <summary>A texture for steps in between; give it back in the same picture.</summary>
    public RenderTexture GetTemporary(int width, int height) => throw new NotImplementedException();

    public void ReleaseTemporary(RenderTexture texture) => throw new NotImplementedException();
}
