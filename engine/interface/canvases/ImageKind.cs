namespace Engine;

/// <summary>How an image covers its rectangle.</summary>
public enum ImageKind
{
    /// <summary>Stretched over the whole rectangle.</summary>
    Simple,

    /// <summary>The sprite's border keeps its width, only the middle stretches.</summary>
    Sliced,
}
