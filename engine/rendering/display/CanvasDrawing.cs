using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The door through which the interface draws: a canvas at a time, in the order of the calls.</summary>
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
    /// Draws what a canvas shows. Call it only from Canvases.DrawOverlay, where the world counts in pixels from
    /// the screen's bottom left, or from Canvases.DrawIn, where it is the level seen by a camera.
    /// </summary>
    /// <param name="batch">Quads that stay on the graphics card until their version changes; masks have cut them already.</param>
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

    /// <summary>Nobody can read what is being drawn into, so the picture so far is copied.</summary>
    private static void Grab()
    {
        if (Drawing.PresentPicture is not { } picture) return;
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
