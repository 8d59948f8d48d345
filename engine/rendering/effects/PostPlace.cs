namespace Engine;

/// <summary>The positions in the post-processing chain, in order.</summary>
public enum PostPlace
{
    DarknessLight,
    Glow,

    /// <summary>Colour lookup. It reads the whole image and therefore also adds the glow.</summary>
    Lookup,

    Greyscale,
    Vignette,
    AntiAliasing,
}
