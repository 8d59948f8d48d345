using Engine;

/// <summary>An upright capsule relative to its owner's position; the owner's rotation and scale are ignored.</summary>
public struct Capsule(Vector3 center, float height, float radius)
{
    public Vector3 Center { get; set; } = center;
    public float Height { get; set; } = height;
    public float Radius { get; set; } = radius;

    /// <summary>The lowest point.</summary>
    public Vector3 StartPoint { get; set; } = center - new Vector3(0f, height / 2f, 0f);

    /// <summary>The highest point.</summary>
    public Vector3 EndPoint { get; set; } = center + new Vector3(0f, height / 2f, 0f);

    /// <summary>The centre of the lower hemisphere.</summary>
    public Vector3 Point1 { get; set; } = center - new Vector3(0f, height / 2f - radius, 0f);

    /// <summary>The centre of the upper hemisphere.</summary>
    public Vector3 Point2 { get; set; } = center + new Vector3(0f, height / 2f - radius, 0f);

    /// <summary>Whether the capsule overlaps anything on these layers at the given position of its owner.</summary>
    public readonly bool CheckCapsule(Vector3 offset, int layerMask) =>
        PhysicsReplacement.CheckCapsule(offset + Point1, offset + Point2, Radius, layerMask);

    /// <summary>Casts the capsule from the owner's position without a distance limit.</summary>
    public readonly bool CapsuleCast(Vector3 origin, Vector3 direction, int layerMask, out RayHit hitInfo) =>
        Physics.CapsuleCast(origin + Point1, origin + Point2, Radius, direction, out hitInfo, layers: layerMask);

    public readonly bool CapsuleCast(Vector3 origin, Vector3 direction, int layerMask) => CapsuleCast(origin, direction, layerMask, out _);
}
