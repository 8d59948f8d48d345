namespace Engine;

/// <summary>A hit of a ray or a moving shape.</summary>
public struct RayHit
{
    /// <summary>The collider that was hit.</summary>
    public Collider Collider { get; internal set; }

    /// <summary>The point on the collider that was hit.</summary>
    public Vector3 Point { get; internal set; }

    /// <summary>The surface normal at the hit point, with length 1.</summary>
    public Vector3 Normal { get; internal set; }

    /// <summary>The distance travelled by the ray or by the shape's centre.</summary>
    public float Distance { get; internal set; }

    public readonly Transform Transform => Collider.Transform;

    /// <summary>The rigid body to which the collider belongs.</summary>
    public readonly RigidBody? Body => Collider?.Body;
}
