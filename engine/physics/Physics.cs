using System;

namespace Engine;

/// <summary>
/// Finds colliders in the world. Queries include all changes made before the call; directions don't need to have length 1. Methods with a
/// buffer write each collider once and return the number of results. If the buffer is full, there may be more results.
/// </summary>
public static class Physics
{
    /// <summary>Finds the nearest hit of a ray. Colliders that contain the ray's origin are skipped.</summary>
    public static bool RayCast(Vector3 origin, Vector3 direction, out RayHit hit, float maxDistance = float.PositiveInfinity,
        int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        Nearest(new Search(origin, direction, layers, triggers), maxDistance, out hit);

    public static bool RayCast(Ray ray, out RayHit hit, float maxDistance = float.PositiveInfinity, int layers = Layers.Usual,
        TriggerRule triggers = TriggerRule.Global) =>
        Nearest(new Search(ray.Origin, ray.Direction, layers, triggers), maxDistance, out hit);

    public static int RayCastAll(Vector3 origin, Vector3 direction, Span<RayHit> hits, float maxDistance = float.PositiveInfinity,
        int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global)
    {
        var search = new Search(origin, direction, layers, triggers);
        return search.Direction.SqrLength == 0f ? 0 : All(search, maxDistance, hits);
    }

    /// <summary>Finds the nearest hit of a moving sphere. Colliders that it touches at the start are skipped.</summary>
    public static bool SphereCast(Vector3 center, float radius, Vector3 direction, out RayHit hit,
        float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        Nearest(new Search(Solid.Sphere(radius), center, direction, layers, triggers), maxDistance, out hit);

    /// <summary>Finds all hits of a moving sphere. Colliders that it touches at the start have distance 0.</summary>
    public static int SphereCastAll(Vector3 center, float radius, Vector3 direction, Span<RayHit> hits,
        float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        All(new Search(Solid.Sphere(radius), center, direction, layers, triggers), maxDistance, hits);

    /// <summary>
    /// Finds the nearest hit of a moving box. <paramref name="extents"/> are half the box's size. Colliders that it touches at the start
    /// are skipped.
    /// </summary>
    public static bool BoxCast(Vector3 center, Vector3 extents, Quaternion rotation, Vector3 direction, out RayHit hit,
        float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        Nearest(new Search(Solid.Box(extents, rotation), center, direction, layers, triggers), maxDistance, out hit);

    /// <summary>Finds all hits of a moving box. Colliders that it touches at the start have distance 0.</summary>
    public static int BoxCastAll(Vector3 center, Vector3 extents, Quaternion rotation, Vector3 direction, Span<RayHit> hits,
        float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        All(new Search(Solid.Box(extents, rotation), center, direction, layers, triggers), maxDistance, hits);

    /// <summary>
    /// Finds the nearest hit of a moving capsule, given by the centres of its round ends. Colliders that it touches at the start are
    /// skipped.
    /// </summary>
    public static bool CapsuleCast(Vector3 start, Vector3 end, float radius, Vector3 direction, out RayHit hit,
        float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        Nearest(Capsule(start, end, radius, direction, layers, triggers), maxDistance, out hit);

    /// <summary>Finds all hits of a moving capsule. Colliders that it touches at the start have distance 0.</summary>
    public static int CapsuleCastAll(Vector3 start, Vector3 end, float radius, Vector3 direction, Span<RayHit> hits,
        float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        All(Capsule(start, end, radius, direction, layers, triggers), maxDistance, hits);

    /// <summary>Finds all colliders that touch a sphere.</summary>
    public static int OverlapSphere(Vector3 center, float radius, Span<Collider> colliders, int layers = Layers.Usual,
        TriggerRule triggers = TriggerRule.Global)
    {
        var search = new Search(Solid.Sphere(radius), center, default, layers, triggers);
        if (colliders.Length == 0 || !search.IsValid) return 0;
        var touched = new Touched(search, colliders);
        ColliderStore.Visit(center, search.Extents, default, 0f, ref touched);
        return touched.Count;
    }

    /// <summary>Whether any collider touches a sphere.</summary>
    public static bool CheckSphere(Vector3 center, float radius, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global)
    {
        Collider? any = null;
        return OverlapSphere(center, radius, new Span<Collider>(ref any!), layers, triggers) > 0;
    }

    /// <summary>Makes two colliders pass through each other, or collide again. Doesn't affect the queries of this class.</summary>
    public static void IgnorePair(Collider a, Collider b, bool ignore = true)
    {
        if (!IgnoredPairs.Set(a, b, ignore)) return;
        Encounters.Note(a);
        Encounters.Note(b);
    }

    private static Search Capsule(Vector3 start, Vector3 end, float radius, Vector3 direction, int layers, TriggerRule triggers) =>
        new(Solid.Capsule((end - start) * 0.5f, radius), (start + end) * 0.5f, direction, layers, triggers);

    private static bool Nearest(in Search search, float maxDistance, out RayHit hit)
    {
        var nearest = new NearestHit(in search);
        if (search.IsValid && search.Direction.SqrLength > 0f && maxDistance > 0f)
            ColliderStore.Visit(search.From, search.Extents, search.Direction, maxDistance, ref nearest);
        hit = nearest.Hit;
        return hit.Collider is not null;
    }

    private static int All(in Search search, float maxDistance, Span<RayHit> hits)
    {
        if (hits.Length == 0 || !search.IsValid || !(maxDistance >= 0f)) return 0;
        // Without a direction, the shape doesn't move, so the query returns the colliders at the start position.
        if (search.Direction.SqrLength == 0f) maxDistance = 0f;
        var all = new AllHits(search, hits);
        ColliderStore.Visit(search.From, search.Extents, search.Direction, maxDistance, ref all);
        return all.Count;
    }
}
