using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The door through which the interface draws: a canvas at a time, in the order of the calls.</summary>
internal static class CanvasDrawing
{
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
            Painter.DrawQuads(buffer, draw.FirstQuad, draw.QuadCount, draw.Material.OrNull() ?? PlainMaterials.Canvas, draw.Texture);
    }
}
