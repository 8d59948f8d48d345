using System;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Copies and draws whole images, for effects and image callbacks.</summary>
public static class ImageCopy
{
    private static Material? plain;

    static ImageCopy() => CleanStart.Register(() => plain = null);

    /// <summary>
    /// Copies an image, optionally through a material. Without a destination, draws into the target of the current camera.
    /// </summary>
    public static void Blit(Texture? source, RenderTexture? destination, Material? material = null, int pass = -1)
    {
        var target = destination ?? Drawing.CurrentTarget;
        if (target is null) return;
        if (material is null) Copy(source, target);
        else Draw(source, target, material, pass);
    }

    /// <summary>Copies an image without changes. Scales it if the sizes differ.</summary>
    internal static void Copy(Texture? source, RenderTexture destination)
    {
        if (source is null || ReferenceEquals(source, destination)) return;
        if (source is RenderTexture { IsDestroyed: false } drawn && !destination.IsDestroyed && Graphics.IsOpen
            && (drawn.Width, drawn.Height, drawn.Format) == (destination.Width, destination.Height, destination.Format))
        {
            CopyTexels(drawn, destination, ClearBufferMask.ColorBufferBit);
            return;
        }

        Draw(source, destination, plain ??= new Material("Hidden/Copy"), 0);
    }

    /// <summary>
    /// Copies the colours or depth of an image of the same size without a shader, which takes only a third of the time in software
    /// rendering. The destination becomes the current render target.
    /// </summary>
    internal static void CopyTexels(RenderTexture source, RenderTexture destination, ClearBufferMask what)
    {
        var gl = Graphics.Gl;
        source.BindAsTarget();
        var from = source.FramebufferId;
        destination.BindAsTarget();
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BlitFramebuffer(0, 0, source.Width, source.Height, 0, 0, source.Width, source.Height, what, BlitFramebufferFilter.Nearest);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, destination.FramebufferId);
    }

    /// <summary>Draws an image into the centre of another one, as large as its aspect ratio allows.</summary>
    internal static void Fit(Texture source, RenderTexture destination)
    {
        if (!Graphics.IsOpen || destination.IsDestroyed) return;
        var scale = Math.Min((float)destination.Width / source.Width, (float)destination.Height / source.Height);
        int width = (int)MathF.Round(source.Width * scale), height = (int)MathF.Round(source.Height * scale);
        destination.BindAsTarget();
        Graphics.Gl.Viewport((destination.Width - width) / 2, (destination.Height - height) / 2, (uint)width, (uint)height);
        Painter.DrawPicture(source, plain ??= new Material("Hidden/Copy"), 0);
        destination.BindAsTarget();
    }

    /// <summary>
    /// Draws an image through a material. If an image is drawn onto itself, it is copied first, because a texture can't be read while it is
    /// being drawn into.
    /// </summary>
    internal static void Draw(Texture? source, RenderTexture destination, Material material, int pass)
    {
        if (!Graphics.IsOpen || material.IsDestroyed || destination.IsDestroyed) return;
        RenderTexture? copy = null;
        if (ReferenceEquals(source, destination))
        {
            copy = TemporaryTextures.Get(destination.Width, destination.Height, 0, destination.Format, destination.Filter);
            Copy(source, copy);
            source = copy;
        }

        destination.BindAsTarget();
        Painter.DrawPicture(source, material, pass);
        if (copy is not null) TemporaryTextures.Return(copy);
    }
}
