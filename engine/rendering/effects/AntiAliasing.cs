namespace Engine;

/// <summary>How a post layer smooths edges. Settings store the numbers.</summary>
public enum AntiAliasing
{
    None = 0,

    /// <summary>By the shapes of the edges, over a few pixels.</summary>
    Smaa = 2,
}
