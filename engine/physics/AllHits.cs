using System;

namespace Engine;

/// <summary>Writes all hits of a search into the caller's buffer, also those touched at the start.</summary>
internal ref struct AllHits(in Search search, Span<RayHit> hits) : IBoxVisitor
{
    private readonly Search search = search;
    private readonly Span<RayHit> hits = hits;

    public int Count;

    public float Visit(int item, float limit)
    {
        var collider = ColliderStore.Get(item);
        if (!search.Concerns(collider)) return limit;
        RayHit hit;
        if (limit == 0f && search.HasShape)
        {
            if (!search.Overlaps(collider)) return limit;
            hit = Touched(collider);
        }
        else
        {
            var meeting = search.Meet(collider, limit, out hit);
            if (meeting == Meeting.None) return limit;
            if (meeting == Meeting.AtStart) hit = Touched(collider);
        }

        hits[Count++] = hit;
        return Count == hits.Length ? -1f : limit;
    }

    private readonly RayHit Touched(Collider collider) => new() { Collider = collider, Point = search.From, Normal = -search.Direction };
}
