namespace Engine;

/// <summary>A hit of a ray or a moving shape.</summary>
public struct RayHit
{
    public Collider Collider { get; internal set; }

    public Vector3 Point { get; internal set; }

    /// <summary>The surface's unit normal at the hit point.</summary>
    public Vector3 Normal { get; internal set; }

    /// <summary>The distance travelled by the ray or by the shape's centre.</summary>
    public float Distance { get; internal set; }

    public readonly Transform Transform => Collider.Transform;

    /// <summary>The collider's rigid body.</summary>
    public readonly RigidBody? Body => Collider?.Body;
}
