namespace Vimbrel.Content;

/// <summary>The sides from which the hero can grab a block, and thus the directions in which it can move.</summary>
public enum BlockWays
{
    All = 0,

    /// <summary>Can be grabbed from the left and right.</summary>
    Crosswise = 1,

    /// <summary>Can be grabbed from the side that faces the camera and from the opposite side.</summary>
    Lengthwise = 2,
}
