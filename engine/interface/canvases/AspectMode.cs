namespace Engine;

/// <summary>How an <see cref="AspectRatioFitter"/> adapts its rectangle to the aspect ratio.</summary>
public enum AspectMode
{
    None,
    WidthControlsHeight,
    HeightControlsWidth,

    /// <summary>The rectangle gets the largest size that fits into its parent.</summary>
    FitInParent,

    /// <summary>The rectangle gets the smallest size that covers its whole parent.</summary>
    EnvelopeParent,
}
