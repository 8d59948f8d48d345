/// <summary>The hero's body in metres. Levels, meshes and probes are made to fit it.</summary>
public static class HeroMeasures
{
    public const float Height = 1.5f;
    public const float Radius = 0.28f;

    /// <summary>His feet hover so far above the floor, and so does the mesh on which he walks.</summary>
    public const float SkinWidth = 0.08f;

    /// <summary>Walls and props keep his middle so far away: a little more than his radius, so that he never scrapes along.</summary>
    public const float Clearance = 0.3f;
}
