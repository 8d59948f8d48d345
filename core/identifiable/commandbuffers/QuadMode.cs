namespace QuenbyCore.Rendering;

/// <summary>How a picture lies on the quad that is drawn over the whole screen.</summary>
public enum QuadMode
{
    Default = 0,

    /// <summary>Top and bottom exchanged.</summary>
    HorizontalFlip = 1,
}
