using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A physics query with a ray or a moving shape, and the rules for which colliders it can find.</summary>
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

    /// <summary>Whether the query moves a shape; false for a ray.</summary>
    public bool HasShape { get; }

    /// <summary>Whether the query can find anything. An empty shape or a position that isn't a finite number finds nothing.</summary>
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
