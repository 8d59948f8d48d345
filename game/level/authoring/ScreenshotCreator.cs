using Engine;

public sealed class ScreenshotCreator : Component
{
    /// <summary>Whether to show lines that help with framing the screenshot.</summary>
    public bool framingHelper;

    public bool showUI;
    public bool showVignette;

    /// <summary>Size of the screenshot as a multiple of the window's size.</summary>
    public int resolutionMultiplier = 4;

    /// <summary>Whether to show small objects that float in front of the camera.</summary>
    public bool showForeground;
}
