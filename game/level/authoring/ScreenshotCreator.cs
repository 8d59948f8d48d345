using Engine;

/// <summary>Says how a room wants to be photographed; whoever takes the picture asks this.</summary>
public sealed class ScreenshotCreator : Component
{
    /// <summary>Lines that help to find the right cut.</summary>
    public bool framingHelper;

    public bool showUI;
    public bool showVignette;

    /// <summary>By how much the picture is larger than the window.</summary>
    public int resolutionMultiplier = 4;

    /// <summary>What floats before the viewer's eyes.</summary>
    public bool showForeground;
}
