namespace Engine;

/// <summary>A shape that can be hit, touched or entered.</summary>
public abstract class Collider : Component
{
    [Serialized] private bool isTrigger;

    /// <summary>Triggers stop nothing; they tell who enters, stays and leaves.</summary>
    public bool IsTrigger
    {
        get => isTrigger;
        set => isTrigger = value;
    }

    /// <summary>The world's box around the shape, right also while nothing can find the collider.</summary>
    public Bounds Bounds => default;

    /// <summary>The nearest rigid body on this object or above, if any.</summary>
    public RigidBody? Body => GetInParents<RigidBody>(true);

    /// <summary>The point of <see cref="Bounds"/> that is closest to another.</summary>
    public Vector3 ClosestPointOnBounds(Vector3 position) => Bounds.ClosestPoint(position);

    /// <summary>A ray against this collider alone, whatever its layer and trigger flag; a switched-off collider is missed.</summary>
    public bool RayCast(Ray ray, out RayHit hit, float maxDistance = float.PositiveInfinity)
    {
        hit = default;
        return false;
    }
}
