namespace Engine;

/// <summary>What a ray or a moved shape has met.</summary>
public struct RayHit
{
    /// <summary>The collider that was hit.</summary>
    public Collider Collider { get; internal set; }

    /// <summary>The point on the collider.</summary>
    public Vector3 Point { get; internal set; }

    /// <summary>The direction out of the collider at that point, of length 1.</summary>
    public Vector3 Normal { get; internal set; }

    /// <summary>How far the ray or the shape's centre came.</summary>
    public float Distance { get; internal set; }

    public readonly Transform Transform => Collider.Transform;

    /// <summary>The rigid body to which the collider belongs.</summary>
    public readonly RigidBody? Body => Collider?.Body;
}
