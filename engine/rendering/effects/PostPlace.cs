namespace Engine;

/// <summary>The order of the post chain.</summary>
public enum PostPlace
{
    DarknessLight,
    Glow,
    Lookup,
    Greyscale,
    Vignette,
    AntiAliasing,
}
