namespace Engine;

/// <summary>
/// Finds the nearest solid collider that blocks one part of a moving collider. Skips layers that don't collide, ignored pairs and colliders
/// of the same body.
/// </summary>
internal struct Obstruction(Collider mover, in Solid part, Vector3 from, Vector3 direction, bool pressing) : IBoxVisitor
{
    private readonly Solid part = part;

    public RayHit Hit;

    public float Visit(int item, float limit)
    {
        var collider = ColliderStore.Get(item);
        if (collider.IsTrigger || !Pairs.CanMeet(mover, collider) || !collider.CanBeFound) return limit;
        if (collider.MeetShape(part, from, direction, limit, pressing, out var hit) != Meeting.Ahead) return limit;
        Hit = hit;
        return hit.Distance;
    }

    /// <summary>Searches for a blocking collider. Returns false if the path is free.</summary>
    public static bool Find(Collider mover, in Solid part, Vector3 from, Vector3 direction, float limit, bool pressing, out RayHit hit)
    {
        var obstruction = new Obstruction(mover, part, from, direction, pressing);
        ColliderStore.Visit(from, part.Extents, direction, limit, ref obstruction);
        hit = obstruction.Hit;
        return hit.Collider is not null;
    }
}
