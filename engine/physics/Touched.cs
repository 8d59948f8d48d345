using System;

namespace Engine;

/// <summary>Writes all colliders that touch a static shape to the caller's buffer, until it is full.</summary>
internal ref struct Touched(in Search search, Span<Collider> colliders) : IBoxVisitor
{
    private readonly Search search = search;
    private readonly Span<Collider> colliders = colliders;

    public int Count;

    public float Visit(int item, float limit)
    {
        var collider = ColliderStore.Get(item);
        if (!search.Concerns(collider) || !search.Overlaps(collider)) return limit;
        colliders[Count++] = collider;
        return Count == colliders.Length ? -1f : limit;
    }
}
