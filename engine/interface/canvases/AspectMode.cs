namespace Engine;

/// <summary>How an <see cref="AspectRatioFitter"/> adapts its rectangle to the aspect ratio.</summary>
public enum AspectMode
{
    None,
    WidthControlsHeight,
    HeightControlsWidth,

    /// <summary>The largest size that fits into the parent.</summary>
    FitInParent,

    /// <summary>The smallest size that covers the whole parent.</summary>
    EnvelopeParent,
}
