namespace Engine;

/// <summary>Draws the frame: cameras in order, then the interface.</summary>
internal static class Drawing
{
    /// <summary>Phase 9: culling, visibility events and pixels; the pixels only where there is a window.</summary>
    public static void DrawFrame()
    {
        Canvases.DrawOverlay();
        Immediate.Run();
    }
}
