/// <summary>The hero's dimensions in metres. Levels, navmeshes and physics queries are built to fit them.</summary>
public static class HeroMeasures
{
    public const float Height = 1.5f;
    public const float Radius = 0.28f;

    /// <summary>Gap between the hero's soles and the ground. A larger gap would make him jerk upwards on ramps.</summary>
    public const float SkinWidth = 0.01f;

    /// <summary>Height of the navmesh above the floor.</summary>
    public const float MeshLift = 0.08f;

    /// <summary>
    /// Minimum distance between the hero's centre and walls or props. Slightly more than his radius, so that he doesn't scrape along them.
    /// </summary>
    public const float Clearance = 0.3f;
}
