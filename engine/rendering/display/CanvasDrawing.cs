using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws the interface, one canvas per call.</summary>
internal static class CanvasDrawing
{
    private static readonly int PictureSoFarId = ShaderProperty.Of("_PictureSoFar");
    private static RenderTexture? grabbed;

    static CanvasDrawing() => CleanStart.Register(() =>
    {
        grabbed?.Destroy();
        grabbed = null;
    });

    /// <summary>
    /// Draws a canvas. Must only be called from Canvases.DrawOverlay, where world coordinates are pixels from the bottom left of the
    /// screen, or from Canvases.DrawIn, where the canvas is part of the level.
    /// </summary>
    /// <param name="batch">The canvas's quads, already clipped by its masks. They are uploaded again only if their version has
    /// changed.</param>
    public static void Draw(CanvasBatch batch)
    {
        if (!Graphics.IsOpen || batch.Draws.IsEmpty) return;
        var buffer = batch.Buffer;
        if (!buffer.IsValid || batch.UploadedVersion != batch.Version)
        {
            buffer.Upload(batch.Vertices, BufferUsageARB.DynamicDraw);
            batch.UploadedVersion = batch.Version;
        }

        foreach (var draw in batch.Draws)
        {
            var material = draw.Material.OrNull() ?? PlainMaterials.Canvas;
            if (material.Shader is { GrabsPicture: true }) Grab();
            Painter.DrawQuads(buffer, draw.FirstQuad, draw.QuadCount, material, draw.Texture);
        }
    }

    /// <summary>
    /// Copies the image drawn so far for shaders that use it, because a texture can't be read while it is being drawn into.
    /// </summary>
    private static void Grab()
    {
        if (Drawing.CurrentTarget is not { } picture) return;
        if (grabbed is null || grabbed.Width != picture.Width || grabbed.Height != picture.Height)
        {
            grabbed?.Destroy();
            grabbed = new RenderTexture(picture.Width, picture.Height, 0, picture.Format) { Name = "Picture so far" };
        }

        ImageCopy.Copy(picture, grabbed);
        picture.BindAsTarget();
        ShaderGlobals.SetTexture(PictureSoFarId, grabbed);
    }
}
