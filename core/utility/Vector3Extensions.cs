/*
 * Rearranges, edits and inspects vectors, and finds the nearest of several positions. Vectors are
 * passed by value, so the methods that change components return a new vector and leave the
 * caller's untouched. The public searches only choose how to read a candidate's position; one
 * private generic loop does the comparing.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

public static class Vector3Extensions
{
    /// <summary>
    /// Flattens the vector onto the plane y = 0 but keeps three components, unlike xz.
    /// </summary>
    public static Vector3 x0z(this Vector3 vector) => new(vector.x, 0f, vector.z);
    public static Vector2 xy(this Vector3 vector) => new(vector.x, vector.y);
    /// <summary>
    /// The z component ends up in y of the two-dimensional result.
    /// </summary>
    public static Vector2 xz(this Vector3 vector) => new(vector.x, vector.z);
    public static Vector2 yz(this Vector3 vector) => new(vector.y, vector.z);

    public static Vector3 AddX(this Vector3 vector, float x) => new(vector.x + x, vector.y, vector.z);
    public static Vector3 AddY(this Vector3 vector, float y) => new(vector.x, vector.y + y, vector.z);
    public static Vector3 AddZ(this Vector3 vector, float z) => new(vector.x, vector.y, vector.z + z);
    public static Vector3 AddXY(this Vector3 vector, float x, float y) => new(vector.x + x, vector.y + y, vector.z);
    public static Vector3 AddXZ(this Vector3 vector, float x, float z) => new(vector.x + x, vector.y, vector.z + z);
    public static Vector3 AddYZ(this Vector3 vector, float y, float z) => new(vector.x, vector.y + y, vector.z + z);
    public static Vector3 AddXYZ(this Vector3 vector, float x, float y, float z) => new(vector.x + x, vector.y + y, vector.z + z);

    public static Vector3 ReplaceX(this Vector3 vector, float x) => new(x, vector.y, vector.z);
    public static Vector3 ReplaceY(this Vector3 vector, float y) => new(vector.x, y, vector.z);
    public static Vector3 ReplaceZ(this Vector3 vector, float z) => new(vector.x, vector.y, z);
    public static Vector3 ReplaceXY(this Vector3 vector, float x, float y) => new(x, y, vector.z);
    public static Vector3 ReplaceXZ(this Vector3 vector, float x, float z) => new(x, vector.y, z);
    public static Vector3 ReplaceYZ(this Vector3 vector, float y, float z) => new(vector.x, y, z);

    /// <summary>
    /// Compares signed values, not magnitudes: (-5, 2, 3) gives -5.
    /// </summary>
    public static float MinComponent(this Vector3 vector) => MathF.Min(vector.x, MathF.Min(vector.y, vector.z));
    public static float MaxComponent(this Vector3 vector) => MathF.Max(vector.x, MathF.Max(vector.y, vector.z));
    /// <summary>
    /// A single NaN component is enough; infinite components don't count.
    /// </summary>
    public static bool IsNan(this Vector3 vector) => float.IsNaN(vector.x) || float.IsNaN(vector.y) || float.IsNaN(vector.z);

    /// <summary>Returns the index of the nearest candidate, the first if several are equally near, or -1 if there are none.</summary>
    public static int GetNearestIndex(this Vector3 vector, IReadOnlyList<Vector3> candidates) =>
        GetNearestIndex(vector, candidates, static candidate => candidate);

    /// <summary>
    /// Follows the same rules as the overload for vectors: the first of equals wins, and an empty
    /// list gives -1.
    /// </summary>
    public static int GetNearestIndex(this Vector3 vector, IReadOnlyList<Transform> candidates) =>
        GetNearestIndex(vector, candidates, static candidate => candidate.Position);
    public static int GetNearestIndex(this Vector3 vector, IReadOnlyList<SceneObject> candidates) =>
        GetNearestIndex(vector, candidates, static candidate => candidate.Transform.Position);

    /// <summary>
    /// Compares squared distances, which have the same order as real ones but need no square root.
    /// For squared distances 9, 4, 4 the result is 1.
    /// </summary>
    private static int GetNearestIndex<T>(Vector3 vector, IReadOnlyList<T> candidates, Func<T, Vector3> getPosition)
    {
        var nearest = -1;
        var sqrDistance = float.MaxValue;
        for (var i = 0; i < candidates.Count; i++)
        {
            var other = Vector3Utility.SquaredDistance(vector, getPosition(candidates[i]));
            // The strict comparison keeps the earlier of two equal candidates. It is also false
            // for NaN, so the negated form skips such a candidate; testing with >= instead would
            // let it through and select it.
            if (!(other < sqrDistance)) continue;
            nearest = i;
            sqrDistance = other;
        }

        return nearest;
    }
}
