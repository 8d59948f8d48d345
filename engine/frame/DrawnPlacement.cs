namespace Engine;

/// <summary>
/// The position of a transform before the last physics step that moved it, and the interpolated one at which it is drawn in this frame.
/// </summary>
internal sealed class DrawnPlacement
{
    public const long None = -1;

    /// <summary>The number of the last physics step in which the transform was moved.</summary>
    public long Step = None;

    /// <summary>The local position and rotation before the last physics step that moved the transform.</summary>
    public Vector3 Position;
    public Quaternion Rotation;

    /// <summary>Whether the position is interpolated. False if code has set it after the physics step.</summary>
    public bool HasPosition;
    public bool HasRotation;

    /// <summary>The frame for which <see cref="LocalToWorld"/> is valid.</summary>
    public int Frame = -1;
    public Matrix4x4 LocalToWorld;
}
