using System;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A texture that cameras and effects can draw into.</summary>
public sealed unsafe class RenderTexture : Texture
{
    private GraphicsHandle? framebuffer;
    private DepthTexture? depth;
    private uint attachedColor, attachedDepth;

    public RenderTexture(int width, int height, int depthBits = 24, TextureFormat format = TextureFormat.Rgba32)
    {
        if (width <= 0 || height <= 0) throw new ArgumentOutOfRangeException(nameof(width),
            $"The width and height of a texture must be above 0, but are {width} and {height}.");
        Width = width;
        Height = height;
        DepthBits = depthBits;
        Format = format;
        Wrap = TextureWrap.Clamp;
    }

    public TextureFormat Format { get; }

    /// <summary>Depth bits: 0 for none, or 24 with an additional 8 bits of stencil.</summary>
    public int DepthBits { get; }

    /// <summary>Whether a camera draws into the texture. It then has depth even if none was requested.</summary>
    internal bool ServesCamera { get; set; }

    /// <summary>The depth and stencil as a separate texture; null without depth.</summary>
    internal DepthTexture? Depth => DepthBits == 0 && !ServesCamera ? null : depth ??= new DepthTexture(Width, Height);

    /// <summary>The ID of the framebuffer that draws into this texture. Only valid after <see cref="BindAsTarget"/>.</summary>
    internal uint FramebufferId => framebuffer!.Id;

    private protected override bool IsStale => false;

    /// <summary>Copies the content to a readable texture.</summary>
    public Texture2D ReadBack()
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        var picture = new Texture2D(Width, Height, Format);
        if (!Graphics.Open()) return picture;
        var (_, layout, type) = Texture2D.GlFormat(Format);
        var texels = new byte[Width * Height * Texture2D.BytesPerTexel(Format)];
        BindAsTarget();
        fixed (byte* first = texels) Graphics.Gl.ReadPixels(0, 0, (uint)Width, (uint)Height, layout, type, first);
        picture.SetData(texels);
        return picture;
    }

    public byte[] EncodePng() => ReadBack().EncodePng();

    /// <summary>Frees the memory on the graphics card until something draws into the texture again.</summary>
    public void Free()
    {
        Release();
        framebuffer?.Release();
        framebuffer = null;
        depth?.Destroy();
        depth = null;
    }

    public override void Destroy()
    {
        base.Destroy();
        Free();
    }

    /// <summary>Makes this texture the current render target. The depth can come from another texture of the same size.</summary>
    internal void BindAsTarget(RenderTexture? depthFrom = null)
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        var gl = Graphics.Gl;
        var color = Prepare();
        var depthId = (depthFrom ?? this).Depth?.Prepare() ?? 0;
        var isNew = framebuffer is not { IsValid: true };
        if (isNew) framebuffer = new GraphicsHandle(GraphicsHandle.Kind.Framebuffer, gl.GenFramebuffer());
        DrawState.BindFramebuffer(framebuffer!.Id);
        if (isNew || color != attachedColor)
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, color,
                0);
        if (isNew || depthFrom is not null || depthId != attachedDepth)
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, TextureTarget.Texture2D,
                depthId, 0);
        var hasNewDepth = attachedDepth == 0 && depthId != 0 && depthFrom is null;
        attachedColor = color;
        attachedDepth = depthFrom is null ? depthId : uint.MaxValue;
        gl.Viewport(0, 0, (uint)Width, (uint)Height);
        // New memory on the graphics card contains random data.
        if (isNew || hasNewDepth) Painter.Clear(depthFrom is null, isNew, Color.Clear, 1f);
    }

    private protected override void Upload(bool fresh)
    {
        var (stored, layout, type) = Texture2D.GlFormat(Format);
        Graphics.Gl.TexImage2D(TextureTarget.Texture2D, 0, stored, (uint)Width, (uint)Height, 0, layout, type, null);
    }
}
