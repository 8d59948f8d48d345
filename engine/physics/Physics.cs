using System;

namespace Engine;

/// <summary>
/// Asks what stands where. Everything changed earlier in the same call counts; directions need not have length 1.
/// Questions for all hits or overlaps write into the caller's buffer, each collider once, and answer how many; a full buffer means "perhaps
/// more". </summary>
public static class Physics
{
    /// <summary>The nearest hit of a ray. Colliders around the start are never reported.</summary>
    public static bool RayCast(Vector3 origin, Vector3 direction, out RayHit hit, float maxDistance = float.PositiveInfinity,
        int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        Nearest(new Search(origin, direction, layers, triggers), maxDistance, out hit);

    public static bool RayCast(Ray ray, out RayHit hit, float maxDistance = float.PositiveInfinity, int layers = Layers.Usual,
        TriggerRule triggers = TriggerRule.Global) =>
        Nearest(new Search(ray.Origin, ray.Direction, layers, triggers), maxDistance, out hit);

    /// <summary>All colliders that a ray hits.</summary>
    public static int RayCastAll(Vector3 origin, Vector3 direction, Span<RayHit> hits, float maxDistance = float.PositiveInfinity,
        int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global)
    {
        var search = new Search(origin, direction, layers, triggers);
        return search.Direction.SqrLength == 0f ? 0 : All(search, maxDistance, hits);
    }

    /// <summary>The nearest hit of a moved ball. What it touches at the start is skipped.</summary>
    public static bool SphereCast(Vector3 center, float radius, Vector3 direction, out RayHit hit,
        float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        Nearest(new Search(Solid.Sphere(radius), center, direction, layers, triggers), maxDistance, out hit);

    /// <summary>All colliders that a moved ball hits; what it touches at the start comes with distance 0.</summary>
    public static int SphereCastAll(Vector3 center, float radius, Vector3 direction, Span<RayHit> hits,
        float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        All(new Search(Solid.Sphere(radius), center, direction, layers, triggers), maxDistance, hits);

    /// <summary>The nearest hit of a moved box, given by half its size. What it touches at the start is skipped.</summary>
    public static bool BoxCast(Vector3 center, Vector3 extents, Quaternion rotation, Vector3 direction, out RayHit hit,
        float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        Nearest(new Search(Solid.Box(extents, rotation), center, direction, layers, triggers), maxDistance, out hit);

    /// <summary>All colliders that a moved box hits; what it touches at the start comes with distance 0.</summary>
    public static int BoxCastAll(Vector3 center, Vector3 extents, Quaternion rotation, Vector3 direction, Span<RayHit> hits,
        float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        All(new Search(Solid.Box(extents, rotation), center, direction, layers, triggers), maxDistance, hits);

    /// <summary>The nearest hit of a moved capsule, given by the centres of its round ends. What it
    /// touches at the start is skipped.</summary>
    public static bool CapsuleCast(Vector3 start, Vector3 end, float radius, Vector3 direction, out RayHit hit,
        float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        Nearest(Capsule(start, end, radius, direction, layers, triggers), maxDistance, out hit);

    /// <summary>All colliders that a moved capsule hits; what it touches at the start comes with distance 0.</summary>
    public static int CapsuleCastAll(Vector3 start, Vector3 end, float radius, Vector3 direction, Span<RayHit> hits,
        float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        All(Capsule(start, end, radius, direction, layers, triggers), maxDistance, hits);

    /// <summary>All colliders that touch a ball.</summary>
    public static int OverlapSphere(Vector3 center, float radius, Span<Collider> colliders, int layers = Layers.Usual,
        TriggerRule triggers = TriggerRule.Global)
    {
        var search = new Search(Solid.Sphere(radius), center, default, layers, triggers);
        if (colliders.Length == 0 || !search.IsValid) return 0;
        var touched = new Touched(search, colliders);
        ColliderStore.Visit(center, search.Extents, default, 0f, ref touched);
        return touched.Count;
    }

    /// <summary>Whether anything touches a ball.</summary>
    public static bool CheckSphere(Vector3 center, float radius, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global)
    {
        Collider? any = null;
        return OverlapSphere(center, radius, new Span<Collider>(ref any!), layers, triggers) > 0;
    }

    /// <summary>Tells two colliders to pass through each other, or to meet again. Queries with a mask do not care.</summary>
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
        // Without a way this is the question for what stands there.
        if (search.Direction.SqrLength == 0f) maxDistance = 0f;
        var all = new AllHits(search, hits);
        ColliderStore.Visit(search.From, search.Extents, search.Direction, maxDistance, ref all);
        return all.Count;
    }
}
