namespace QuenbyCore.Rendering;

/// <summary>The orientation of an image on a full-screen quad.</summary>
public enum QuadMode
{
    Default = 0,

    /// <summary>Upside down: flipped about the horizontal axis.</summary>
    HorizontalFlip = 1,
}
