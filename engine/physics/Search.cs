using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A ray or a moved shape together with the colliders that it is looking for.</summary>
internal readonly struct Search
{
    private readonly Solid shape;
    private readonly int layers;
    private readonly bool triggers;

    public Search(Vector3 from, Vector3 direction, int layers, TriggerRule triggers)
    {
        From = from;
        Direction = direction.Normalized;
        this.layers = layers;
        this.triggers = triggers == TriggerRule.Report;
    }

    public Search(in Solid shape, Vector3 from, Vector3 direction, int layers, TriggerRule triggers)
        : this(from, direction, layers, triggers)
    {
        this.shape = shape;
        Extents = shape.Extents;
        HasShape = true;
    }

    public Vector3 From { get; }
    public Vector3 Direction { get; }
    public Vector3 Extents { get; }

    /// <summary>False for a ray.</summary>
    public bool HasShape { get; }

    /// <summary>Whether there is anything to look for; a shape without a size and a place that is no number find nothing.</summary>
    public bool IsValid => From.IsFinite && Extents.IsFinite && (!HasShape || !shape.IsEmpty);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool Concerns(Collider collider) =>
        (layers & (1 << collider.Object.Layer)) != 0 && (triggers || !collider.IsTrigger) && collider.CanBeFound;

    public Meeting Meet(Collider collider, float limit, out RayHit hit)
    {
        if (!HasShape) return collider.MeetRay(From, Direction, limit, out hit) ? Meeting.Ahead : Meeting.None;
        return collider.MeetShape(shape, From, Direction, limit, false, out hit);
    }

    public bool Overlaps(Collider collider) => collider.Overlaps(shape, From);
}
