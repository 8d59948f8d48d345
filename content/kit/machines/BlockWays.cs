namespace Vimbrel.Content;

/// <summary>From which sides one can take hold of a block, and so where it goes.</summary>
public enum BlockWays
{
    All = 0,

    /// <summary>To the left and to the right.</summary>
    Crosswise = 1,

    /// <summary>Towards the viewer and away from him.</summary>
    Lengthwise = 2,
}
