/// <summary>The hero's dimensions in metres, which levels, navmeshes and physics queries fit.</summary>
public static class HeroMeasures
{
    public const float Height = 1.5f;
    public const float Radius = 0.28f;

    /// <summary>Gap between the hero's soles and the ground. With a larger one he would jerk upwards on ramps.</summary>
    public const float SkinWidth = 0.01f;

    /// <summary>Height of the navmesh above the floor.</summary>
    public const float MeshLift = 0.08f;

    /// <summary>
    /// Minimum distance between the hero's centre and obstacles. Slightly more than his radius, so that he doesn't scrape along them.
    /// </summary>
    public const float Clearance = 0.3f;
}
