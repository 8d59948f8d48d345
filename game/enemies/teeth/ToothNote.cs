using Engine;

/// <summary>A note of a melody, and the landing position of its tooth.</summary>
public sealed class ToothNote : Component
{
    public FallMode fallMode;
    public int chanceOfHittingPlayer;

    /// <summary>Distance between the hero and a tooth that lands in front of him.</summary>
    public float offset;

    /// <summary>Maximum distance between the hero and a tooth that lands around him.</summary>
    public float radius;

    public float fallingHeight;
    public Vector3 staticLocation;
}
