/*
 * Tests each visited collider against the search and appends its hit in the order of the visits,
 * not by distance; the buffer needs room for at least one.
 */
using System;

namespace Engine;

/// <summary>Writes all hits of a physics query to the caller's buffer, including colliders that overlap the start position.</summary>
internal ref struct AllHits(in Search search, Span<RayHit> hits) : IBoxVisitor
{
    private readonly Search search = search;
    private readonly Span<RayHit> hits = hits;

    public int Count;

    /// <summary>
    /// Returns the limit unchanged, so that a hit doesn't exclude farther ones, or -1 once the
    /// buffer is full.
    /// </summary>
    public float Visit(int item, float limit)
    {
        var collider = ColliderStore.Get(item);
        if (!search.Concerns(collider)) return limit;
        RayHit hit = default;
        var meeting = search.HasShape && search.Overlaps(collider) ? Meeting.AtStart : limit > 0f || !search.HasShape
            ? search.Meet(collider, limit, out hit) : Meeting.None;
        if (meeting == Meeting.None) return limit;
        if (meeting == Meeting.AtStart) hit = new RayHit { Collider = collider, Point = search.From, Normal = -search.Direction };
        hits[Count++] = hit;
        return Count == hits.Length ? -1f : limit;
    }
}
