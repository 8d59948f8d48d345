namespace Engine;

/// <summary>A point at which two solid colliders touch.</summary>
public readonly struct ContactPoint(Vector3 point, Vector3 normal)
{
    public Vector3 Point { get; } = point;

    /// <summary>The unit normal from the other collider towards the one that is notified.</summary>
    public Vector3 Normal { get; } = normal;
}
