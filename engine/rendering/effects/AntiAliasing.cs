namespace Engine;

/// <summary>The anti-aliasing method of a post layer. Settings store these numbers.</summary>
public enum AntiAliasing
{
    None = 0,

    /// <summary>Subpixel morphological anti-aliasing, which detects the shapes of edges.</summary>
    Smaa = 2,
}
