using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The depth and stencil values of an image, in a form that effects can read.</summary>
internal sealed unsafe class DepthTexture : Texture
{
    public DepthTexture(int width, int height)
    {
        Width = width;
        Height = height;
        Filter = TextureFilter.Nearest;
        Wrap = TextureWrap.Clamp;
    }

    private protected override bool IsStale => false;

    private protected override void Upload(bool fresh) => Graphics.Gl.TexImage2D(
        TextureTarget.Texture2D, 0, InternalFormat.Depth24Stencil8, (uint)Width, (uint)Height, 0, PixelFormat.DepthStencil,
        PixelType.UnsignedInt248, null);
}
