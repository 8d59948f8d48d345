namespace Engine;

/// <summary>All canvases, laid out together.</summary>
internal static class Canvases
{
    /// <summary>Phase 9: lays out what is marked and builds changed texts.</summary>
    public static void Layout()
    {
    }

    /// <summary>Draws the overlay canvases through <see cref="CanvasDrawing"/>, after the last camera.</summary>
    public static void DrawOverlay()
    {
    }

    /// <summary>Draws the canvases that lie in the level or before this camera, after everything else that it sees.</summary>
    public static void DrawIn(Camera camera)
    {
    }
}
