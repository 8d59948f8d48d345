using System;

namespace Engine;

/// <summary>The door through which the interface draws its triangles, in the order of the calls.</summary>
internal static class CanvasDrawing
{
    /// <summary>
    /// Draws a mesh of textured, coloured triangles. Call it only from Canvases.DrawOverlay, where the world counts in pixels from
    /// the screen's bottom left, or from Canvases.DrawIn, where it is the level seen by a camera.
    /// </summary>
    /// <param name="mesh">Vertices with texture coordinates and colours; it keeps its place on the graphics card until it changes.</param>
    /// <param name="placement">From the mesh to the world.</param>
    /// <param name="material">The look; the interface's plain one when there is none.</param>
    /// <param name="texture">What the material reads as "_MainTex"; white when there is none.</param>
    /// <param name="clip">Nothing shows outside this rectangle, in pixels of the picture from the bottom left.</param>
    /// <param name="tint">Multiplies all colours.</param>
    public static void Draw(Mesh mesh, in Matrix4x4 placement, Material? material, Texture? texture, Rect? clip, Color tint) => throw new NotImplementedException();
}
