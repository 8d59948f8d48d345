using System.Collections.Generic;
using Engine;

/// <summary>Finds points on top of colliders, and combines the contact points of a collision.</summary>
public static partial class ColliderExtensions
{
    private static readonly List<(float SqrDistance, Collider Collider)> DistanceColliderBuffer = [];

    /// <summary>
    /// Returns the point on top of a collider that is horizontally closest to a position. If the collider has no surface there, the edge of
    /// its surface is searched on the line to the collider's centre.
    /// </summary>
    public static Vector3? GetClosePointOnSurface(this Collider? collider, Vector3 position, int maxIterations, float precisionDistance)
    {
        if (!collider.Exists()) return null;
        var bounds = collider.Bounds;
        var top = bounds.Max.y + 1f;
        var outside = bounds.ClosestPoint(position);
        if (Below(outside) is { } straight) return straight;
        var inside = bounds.center;
        var found = Below(inside);
        if (found is null) return null;
        for (; maxIterations > 0 && VectorUtility.SquareDistanceXZ(inside, outside) > precisionDistance
            * precisionDistance; maxIterations--)
        {
            var middle = Vector3.Lerp(inside, outside, 0.5f);
            if (Below(middle) is { } hit) (inside, found) = (middle, hit);
            else outside = middle;
        }

        return found;

        Vector3? Below(Vector3 column) =>
            collider.RayCast(new Ray(new Vector3(column.x, top, column.z), Vector3.Down), out var hit) ? hit.Point : null;
    }

    /// <summary>Returns the closest point on top of several colliders.</summary>
    public static Vector3? GetClosePointOnSurface(this Collider?[]? colliders, Vector3 position, int maxIterations, float precisionDistance)
    {
        if (colliders is null or []) return null;
        if (colliders is [var only]) return only.GetClosePointOnSurface(position, maxIterations, precisionDistance);
        foreach (var collider in colliders)
            if (collider.Exists()) DistanceColliderBuffer.Add((collider.Bounds.SqrDistance(position), collider));
        DistanceColliderBuffer.Sort(static (a, b) => a.SqrDistance.CompareTo(b.SqrDistance));

        Vector3? nearest = null;
        var best = float.PositiveInfinity;
        foreach (var (sqrDistance, collider) in DistanceColliderBuffer)
        {
            // All remaining colliders are farther away.
            if (best < sqrDistance) break;
            if (collider.GetClosePointOnSurface(position, maxIterations, precisionDistance) is not { } point
                || (point - position).SqrLength >= best)
                continue;
            nearest = point;
            best = (point - position).SqrLength;
        }

        DistanceColliderBuffer.Clear();
        return nearest;
    }

    /// <summary>Returns the bounding box of all colliders; empty if there are none.</summary>
    public static Bounds GetBounds(this Collider[]? colliders)
    {
        if (colliders is null or []) return default;
        var bounds = colliders[0].Bounds;
        foreach (var collider in colliders) bounds.Encapsulate(collider.Bounds);
        return bounds;
    }

    public static Vector3 GetNormal(this Collision collision) => collision.Contacts.GetNormal();
    public static Vector3 GetPosition(this Collision collision) => collision.Contacts.GetPosition();

    public static Vector3 GetNormal(this ContactPoint[]? contacts)
    {
        if (contacts is [var only]) return only.Normal;
        var sum = Vector3.Zero;
        foreach (var contact in contacts ?? []) sum += contact.Normal;
        return sum.Normalized;
    }

    public static Vector3 GetPosition(this ContactPoint[]? contacts)
    {
        if (contacts is null or []) return Vector3.Zero;
        var sum = Vector3.Zero;
        foreach (var contact in contacts) sum += contact.Point;
        return sum / contacts.Length;
    }
}
