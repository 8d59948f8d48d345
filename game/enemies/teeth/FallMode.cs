/// <summary>How a tooth finds its place.</summary>
public enum FallMode
{
    /// <summary>Somewhere in an area, and now and then on the hero.</summary>
    Zone = 0,

    /// <summary>So far ahead of the hero.</summary>
    PlayerDirection = 1,

    /// <summary>Somewhere round him.</summary>
    PlayerRadius = 2,

    /// <summary>Always in the same place.</summary>
    StaticLocation = 3,
}
