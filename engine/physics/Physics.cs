using System;

namespace Engine;

/// <summary>
/// Asks what stands where. Everything changed earlier in the same call counts; directions need not have length 1.
/// Questions for all hits or overlaps write into the caller's buffer, each collider once, and answer how many; a full buffer means "perhaps more".
/// </summary>
public static class Physics
{
    /// <summary>The nearest hit of a ray. Colliders around the start are never reported.</summary>
    public static bool RayCast(Vector3 origin, Vector3 direction, out RayHit hit, float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global)
    {
        hit = default;
        return false;
    }

    public static bool RayCast(Ray ray, out RayHit hit, float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) =>
        RayCast(ray.Origin, ray.Direction, out hit, maxDistance, layers, triggers);

    /// <summary>All colliders that a ray hits.</summary>
    public static int RayCastAll(Vector3 origin, Vector3 direction, Span<RayHit> hits, float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) => 0;

    /// <summary>The nearest hit of a moved ball. What it touches at the start is skipped.</summary>
    public static bool SphereCast(Vector3 center, float radius, Vector3 direction, out RayHit hit, float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global)
    {
        hit = default;
        return false;
    }

    /// <summary>All colliders that a moved ball hits; what it touches at the start comes with distance 0.</summary>
    public static int SphereCastAll(Vector3 center, float radius, Vector3 direction, Span<RayHit> hits, float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) => 0;

    /// <summary>The nearest hit of a moved box, given by half its size. What it touches at the start is skipped.</summary>
    public static bool BoxCast(Vector3 center, Vector3 extents, Quaternion rotation, Vector3 direction, out RayHit hit, float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global)
    {
        hit = default;
        return false;
    }

    /// <summary>All colliders that a moved box hits; what it touches at the start comes with distance 0.</summary>
    public static int BoxCastAll(Vector3 center, Vector3 extents, Quaternion rotation, Vector3 direction, Span<RayHit> hits, float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) => 0;

    /// <summary>The nearest hit of a moved capsule, given by the centres of its round ends. What it touches at the start is skipped.</summary>
    public static bool CapsuleCast(Vector3 start, Vector3 end, float radius, Vector3 direction, out RayHit hit, float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global)
    {
        hit = default;
        return false;
    }

    /// <summary>All colliders that a moved capsule hits; what it touches at the start comes with distance 0.</summary>
    public static int CapsuleCastAll(Vector3 start, Vector3 end, float radius, Vector3 direction, Span<RayHit> hits, float maxDistance = float.PositiveInfinity, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) => 0;

    /// <summary>All colliders that touch a ball.</summary>
    public static int OverlapSphere(Vector3 center, float radius, Span<Collider> colliders, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) => 0;

    /// <summary>Whether anything touches a ball.</summary>
    public static bool CheckSphere(Vector3 center, float radius, int layers = Layers.Usual, TriggerRule triggers = TriggerRule.Global) => false;

    /// <summary>Tells two colliders to pass through each other, or to meet again. Queries with a mask do not care.</summary>
    public static void IgnorePair(Collider a, Collider b, bool ignore = true)
    {
    }

    public static bool IsPairIgnored(Collider a, Collider b) => false;
}
