/*
 * Runs physics casts into reusable arrays, which are kept in one static dictionary under the
 * caller's buffer ID. Each cast fetches the array for its ID, or creates it, and repeats the query
 * with an array of twice the size until at least one slot stays free. The grown array is kept, so
 * later casts with that ID allocate only if they find even more hits. Code that needs two results
 * at the same time must use two IDs.
 */
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Ray casts that return all hits without allocating. The result is valid until the next cast with the same buffer ID.</summary>
public static class PhysicsUtility
{
    /// <summary>
    /// Enough for three hits without growing, because a completely filled array counts as too
    /// small.
    /// </summary>
    private const int DEFAULT_BUFFER_SIZE = 4;
    private static readonly Dictionary<int, RayHit[]> RAYCAST_HIT_BUFFERS = [];

    // Cleared when the game restarts, because the stored hits refer to colliders and would keep an unloaded world in memory.
    static PhysicsUtility() => CleanStart.Register(RAYCAST_HIT_BUFFERS.Clear);

    /// <summary>
    /// The result is a view of the shared array, limited to the hits of this cast; slots behind
    /// them can hold hits of earlier casts. The hits are not sorted here.
    /// </summary>
    public static ReadOnlyArray<RayHit> RaycastVolatile(Vector3 origin, Vector3 direction, float maxDistance, int layerMask,
        TriggerRule triggers = TriggerRule.Global, int bufferId = 0)
    {
        var buffer = GetCreateRaycastBuffer(bufferId);
        int count;
        // With five hits, the array of 4 comes back full, so the cast is repeated with 8 slots,
        // where 5 < 8 ends the loop. The local variable must be reassigned, since growing replaces
        // the array in the dictionary.
        while ((count = Physics.RayCastAll(origin, direction, buffer, maxDistance, layerMask, triggers)) >= buffer.Length)
            buffer = GetExpandRaycastBuffer(bufferId);
        return new ReadOnlyArray<RayHit>(buffer, count);
    }

    /// <summary>Same as the overload without <c>results</c>. This array is unused and exists only for compatibility.</summary>
    public static ReadOnlyArray<RayHit> RaycastVolatile(Ray ray, RayHit[]? results, float maxDistance, int layerMask,
        TriggerRule triggers = TriggerRule.Global, int bufferId = 0) =>
        RaycastVolatile(ray.Origin, ray.Direction, maxDistance, layerMask, triggers, bufferId);

    /// <summary>
    /// Shares its buffers with the other kinds of cast, so a sphere cast with ID 0 also overwrites
    /// the result of a ray cast with ID 0.
    /// </summary>
    public static ReadOnlyArray<RayHit> SpherecastVolatile(Vector3 origin, float radius, Vector3 direction, float maxDistance,
        int layerMask, TriggerRule triggers = TriggerRule.Global, int bufferId = 0)
    {
        var buffer = GetCreateRaycastBuffer(bufferId);
        int count;
        while ((count = Physics.SphereCastAll(origin, radius, direction, buffer, maxDistance, layerMask, triggers)) >= buffer.Length)
            buffer = GetExpandRaycastBuffer(bufferId);
        return new ReadOnlyArray<RayHit>(buffer, count);
    }

    public static ReadOnlyArray<RayHit> BoxCastVolatile(Vector3 center, Vector3 halfExtents, Vector3 direction, float maxDistance,
        int layerMask, TriggerRule triggers = TriggerRule.Global, int bufferId = 0) =>
        BoxCastVolatile(center, halfExtents, direction, QuaternionUtility.identity, maxDistance, layerMask, triggers, bufferId);

    public static ReadOnlyArray<RayHit> BoxCastVolatile(
        Vector3 center, Vector3 halfExtents, Vector3 direction, Quaternion orientation, float maxDistance, int layerMask,
        TriggerRule triggers = TriggerRule.Global, int bufferId = 0)
    {
        var buffer = GetCreateRaycastBuffer(bufferId);
        int count;
        // The engine method expects the orientation before the direction, the reverse of this
        // method's parameters.
        while ((count = Physics.BoxCastAll(center, halfExtents, orientation, direction, buffer, maxDistance, layerMask,
            triggers)) >= buffer.Length)
            buffer = GetExpandRaycastBuffer(bufferId);
        return new ReadOnlyArray<RayHit>(buffer, count);
    }

    public static ReadOnlyArray<RayHit> CapsuleCastVolatile(
        Vector3 point1, Vector3 point2, float radius, Vector3 direction, float maxDistance, int layerMask,
        TriggerRule triggers = TriggerRule.Global, int bufferId = 0)
    {
        var buffer = GetCreateRaycastBuffer(bufferId);
        int count;
        // Twenty hits take three enlargements, from 4 to 8, 16 and 32 slots; the next cast with
        // this ID starts at 32.
        while ((count = Physics.CapsuleCastAll(point1, point2, radius, direction, buffer, maxDistance, layerMask,
            triggers)) >= buffer.Length)
            buffer = GetExpandRaycastBuffer(bufferId);
        return new ReadOnlyArray<RayHit>(buffer, count);
    }

    /// <summary>
    /// Must run before GetExpandRaycastBuffer, which reads the existing entry. It also creates the
    /// buffers anew after a restart has emptied the dictionary.
    /// </summary>
    private static RayHit[] GetCreateRaycastBuffer(int bufferId)
    {
        if (!RAYCAST_HIT_BUFFERS.TryGetValue(bufferId, out var buffer))
            RAYCAST_HIT_BUFFERS.Add(bufferId, buffer = new RayHit[DEFAULT_BUFFER_SIZE]);
        return buffer;
    }

    // A full buffer may be missing hits, so the cast is repeated with a larger one.
    private static RayHit[] GetExpandRaycastBuffer(int bufferId) =>
        RAYCAST_HIT_BUFFERS[bufferId] = new RayHit[RAYCAST_HIT_BUFFERS[bufferId].Length * 2];
}
