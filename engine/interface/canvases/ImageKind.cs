namespace Engine;

/// <summary>How an image covers its rectangle.</summary>
public enum ImageKind
{
    /// <summary>The sprite is stretched over the whole rectangle.</summary>
    Simple,

    /// <summary>The sprite's border keeps its width, and only the middle is stretched.</summary>
    Sliced,
}
