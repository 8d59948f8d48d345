/// <summary>How the landing position of a tooth is chosen.</summary>
public enum FallMode
{
    /// <summary>The tooth lands at a random position in an area, and sometimes on the hero.</summary>
    Zone = 0,

    /// <summary>The tooth lands at a given distance in front of the hero.</summary>
    PlayerDirection = 1,

    /// <summary>The tooth lands at a random position around the hero.</summary>
    PlayerRadius = 2,

    /// <summary>The tooth always lands at the same position.</summary>
    StaticLocation = 3,
}
