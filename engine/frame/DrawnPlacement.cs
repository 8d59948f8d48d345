namespace Engine;

/// <summary>Where a transform stood before the last physics step that moved it, and where it is drawn in this frame.</summary>
internal sealed class DrawnPlacement
{
    public const long None = -1;

    /// <summary>The physics step that moved the transform.</summary>
    public long Step = None;

    /// <summary>The local placement before that step.</summary>
    public Vector3 Position;
    public Quaternion Rotation;

    /// <summary>False once the frame's own code has put the transform elsewhere: then it is drawn just there.</summary>
    public bool HasPosition;
    public bool HasRotation;

    /// <summary>The frame for which <see cref="LocalToWorld"/> holds.</summary>
    public int Frame = -1;
    public Matrix4x4 LocalToWorld;
}
