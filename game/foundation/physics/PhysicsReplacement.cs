using System;
using Engine;

/// <summary>
/// Overlap tests for rotated boxes and for capsules. The floor tiles that detect the hero's steps are tuned to this imprecise search, so it
/// must stay as it is.
/// </summary>
public static class PhysicsReplacement
{
    private const float Tolerance = 0.001f;

    private static readonly Collider[] SPHERECAST_COLLIDER_BUFFER = new Collider[32];
    private static readonly Collider[] CHECKBOX_COLLIDER_BUFFER = new Collider[32];
    private static readonly RayHit[] RAYCAST_DUMMY_BUFFER = new RayHit[1];

    public static bool CheckBox(Vector3 center, Vector3 halfExtents, Quaternion rotation, int layers,
        TriggerRule triggers = TriggerRule.Global) =>
        OverlapBoxNonAlloc(center, halfExtents, rotation, CHECKBOX_COLLIDER_BUFFER, layers, triggers) > 0;

    /// <summary>Stores the colliders that overlap a box in <paramref name="results"/> and returns their number.</summary>
    public static int OverlapBoxNonAlloc(Vector3 center, Vector3 halfExtents, Quaternion rotation, Collider[] results, int layers,
        TriggerRule triggers = TriggerRule.Global)
    {
        // The radius of the search sphere is only half the distance from the box's centre to its corners, so colliders that just touch a
        // corner aren't found.
        var near = Physics.OverlapSphere(center, halfExtents.Length * 0.5f, SPHERECAST_COLLIDER_BUFFER, layers, triggers);
        var count = 0;
        for (var i = 0; i < Math.Min(near, results.Length); i++)
        {
            var collider = SPHERECAST_COLLIDER_BUFFER[i];
            var extents = collider.Get<BoxCollider>() is { } box ? HalfExtentsFromBoxCollider(box) : collider.Transform.WorldScale * 0.5f;
            if (BoxIntersection(center, halfExtents, rotation, collider.Bounds.center, extents, collider.Transform.Rotation))
                results[count++] = collider;
        }

        return count;
    }

    public static bool CheckCapsule(Vector3 start, Vector3 end, float radius, int layers, TriggerRule triggers = TriggerRule.Global) =>
        Physics.CapsuleCastAll(start, end, radius, (end - start).Normalized, RAYCAST_DUMMY_BUFFER, 0f, layers, triggers) > 0;

    public static Vector3 HalfExtentsFromBoxCollider(BoxCollider box) => Vector3.Scale(box.Size, box.Transform.WorldScale) * 0.5f;

    /// <summary>Returns whether two rotated boxes overlap or touch: no face of either box, and no pair of edges, separates them.</summary>
    public static bool BoxIntersection(Vector3 centerA, Vector3 extentsA, Quaternion rotationA, Vector3 centerB, Vector3 extentsB,
        Quaternion rotationB)
    {
        // r contains the axes of box B in the coordinate system of box A, and sizes their absolute values. A tolerance is added to these,
        // because rounding errors could otherwise separate boxes with parallel edges.
        Span<float> r = stackalloc float[9];
        Span<float> sizes = stackalloc float[9];
        var inverse = Quaternion.Inverse(rotationA);
        var turn = inverse * rotationB;
        for (var j = 0; j < 3; j++)
        {
            var axis = turn * Unit(j);
            for (var i = 0; i < 3; i++)
            {
                r[i * 3 + j] = axis[i];
                sizes[i * 3 + j] = MathF.Abs(axis[i]) + Tolerance;
            }
        }

        var way = inverse * (centerB - centerA);
        for (var i = 0; i < 3; i++)
            if (MathF.Abs(way[i]) > extentsA[i] + extentsB.x * sizes[i * 3] + extentsB.y * sizes[i * 3 + 1] + extentsB.z * sizes[i * 3 + 2])
                return false;
        for (var j = 0; j < 3; j++)
        {
            var along = way.x * r[j] + way.y * r[3 + j] + way.z * r[6 + j];
            if (MathF.Abs(along) > extentsA.x * sizes[j] + extentsA.y * sizes[3 + j] + extentsA.z * sizes[6 + j] + extentsB[j])
                return false;
        }

        for (var i = 0; i < 3; i++)
        {
            int i1 = (i + 1) % 3, i2 = (i + 2) % 3;
            for (var j = 0; j < 3; j++)
            {
                int j1 = (j + 1) % 3, j2 = (j + 2) % 3;
                var along = way[i2] * r[i1 * 3 + j] - way[i1] * r[i2 * 3 + j];
                var reach = extentsA[i1] * sizes[i2 * 3 + j] + extentsA[i2] * sizes[i1 * 3 + j] + extentsB[j1] * sizes[i * 3 + j2] +
                    extentsB[j2] * sizes[i * 3 + j1];
                if (MathF.Abs(along) > reach) return false;
            }
        }

        return true;
    }

    private static Vector3 Unit(int axis) => new(axis == 0 ? 1f : 0f, axis == 1 ? 1f : 0f, axis == 2 ? 1f : 0f);
}
