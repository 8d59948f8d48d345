using Engine;

/// <summary>An upright capsule whose points are offsets from its owner's place. The owner's rotation and scale don't count.</summary>
public struct Capsule(Vector3 center, float height, float radius)
{
    public Vector3 Center { get; set; } = center;
    public float Height { get; set; } = height;
    public float Radius { get; set; } = radius;

    /// <summary>The lowest point.</summary>
    public Vector3 StartPoint { get; set; } = center - new Vector3(0f, height / 2f, 0f);

    /// <summary>The highest point.</summary>
    public Vector3 EndPoint { get; set; } = center + new Vector3(0f, height / 2f, 0f);

    /// <summary>The middle of the lower round end.</summary>
    public Vector3 Point1 { get; set; } = center - new Vector3(0f, height / 2f - radius, 0f);

    /// <summary>The middle of the upper round end.</summary>
    public Vector3 Point2 { get; set; } = center + new Vector3(0f, height / 2f - radius, 0f);

    /// <summary>Whether anything on these layers overlaps the capsule when its owner stands there.</summary>
    public readonly bool CheckCapsule(Vector3 offset, int layerMask) =>
        PhysicsReplacement.CheckCapsule(offset + Point1, offset + Point2, Radius, layerMask);

    /// <summary>Sweeps the capsule from its owner's place, without an end.</summary>
    public readonly bool CapsuleCast(Vector3 origin, Vector3 direction, int layerMask, out RayHit hitInfo) =>
        Physics.CapsuleCast(origin + Point1, origin + Point2, Radius, direction, out hitInfo, layers: layerMask);

    public readonly bool CapsuleCast(Vector3 origin, Vector3 direction, int layerMask) => CapsuleCast(origin, direction, layerMask, out _);
}
