/// <summary>The hero's body in metres. Levels, meshes and probes are made to fit it.</summary>
public static class HeroMeasures
{
    public const float Height = 1.5f;
    public const float Radius = 0.28f;

    /// <summary>How close his soles are to the ground: more would let him climb ramps in leaps.</summary>
    public const float SkinWidth = 0.01f;

    /// <summary>The mesh on which he walks lies so far above the floor.</summary>
    public const float MeshLift = 0.08f;

    /// <summary>Walls and props keep his middle so far away: a little more than his radius, so that he never scrapes along.</summary>
    public const float Clearance = 0.3f;
}
