namespace Engine;

/// <summary>The positions in the post-processing chain, in order.</summary>
public enum PostPlace
{
    DarknessLight,
    Glow,

    /// <summary>
    /// Replaces colours with those of a lookup table. Because this effect reads the whole image anyway, it also adds the glow.
    /// </summary>
    Lookup,

    Greyscale,
    Vignette,
    AntiAliasing,
}
