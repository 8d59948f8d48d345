namespace Engine;

/// <summary>One point at which two solid colliders touch.</summary>
public readonly struct ContactPoint(Vector3 point, Vector3 normal)
{
    public Vector3 Point { get; } = point;

    /// <summary>Points from the other collider to the one that is told, with length 1.</summary>
    public Vector3 Normal { get; } = normal;
}
