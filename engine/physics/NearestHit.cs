namespace Engine;

/// <summary>Finds the nearest hit of a physics query. Colliders that overlap the start position are skipped.</summary>
internal ref struct NearestHit : IBoxVisitor
{
    private readonly ref readonly Search search;

    public RayHit Hit;

    public NearestHit(ref readonly Search search) => this.search = ref search;

    public float Visit(int item, float limit)
    {
        var collider = ColliderStore.Get(item);
        if (!search.Concerns(collider) || search.Meet(collider, limit, out var hit) != Meeting.Ahead) return limit;
        Hit = hit;
        return hit.Distance;
    }
}
