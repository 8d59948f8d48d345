using Engine;

/// <summary>One note of a melody of teeth, and where its tooth falls.</summary>
public sealed class ToothNote : Component
{
    public FallMode fallMode;
    public int chanceOfHittingPlayer;

    /// <summary>How far ahead of the hero.</summary>
    public float offset;

    /// <summary>How far round him.</summary>
    public float radius;

    public float fallingHeight;
    public Vector3 staticLocation;
}
