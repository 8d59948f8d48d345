namespace Engine;

/// <summary>Keeps the nearest hit of a search; what is touched at the start is skipped.</summary>
internal struct NearestHit(in Search search) : IBoxVisitor
{
    private readonly Search search = search;

    public RayHit Hit;

    public float Visit(int item, float limit)
    {
        var collider = ColliderStore.Get(item);
        if (!search.Concerns(collider) || search.Meet(collider, limit, out var hit) != Meeting.Ahead) return limit;
        Hit = hit;
        return hit.Distance;
    }
}
