namespace Engine;

/// <summary>The order of the post chain.</summary>
public enum PostPlace
{
    DarknessLight,
    Glow,

    /// <summary>Reads the whole picture, and lays the glow over it on the way.</summary>
    Lookup,

    Greyscale,
    Vignette,
    AntiAliasing,
}
