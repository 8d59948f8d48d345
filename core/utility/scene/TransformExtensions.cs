/*
 * Wraps the conversions of Transform so that callers needn't test for a missing object or parent
 * themselves. The point methods test the transform, and the parent methods go through HasParent,
 * which treats a missing transform and a root alike. The parent rotations build on ParentRotation,
 * whose identity fallback makes them return their input without a branch of their own. GetPath is
 * separate and describes an object's place in the hierarchy as text.
 */
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>
/// Converts positions and directions between local, parent and world space. Without an object or parent they are returned unchanged.
/// </summary>
public static class TransformExtensions
{
    public static Vector3 LocalToWorld(this Transform? transform, Vector3 position) =>
        transform.Exists() ? transform.TransformPoint(position) : position;
    public static Vector3 WorldToLocal(this Transform? transform, Vector3 position) =>
        transform.Exists() ? transform.InverseTransformPoint(position) : position;
    /// <summary>
    /// The two rotation overloads read the rotation without a test, so the transform must exist.
    /// </summary>
    public static Quaternion LocalToWorld(this Transform transform, Quaternion rotation) => transform.Rotation * rotation;
    /// <summary>
    /// The inverse has to be on the left to cancel the rotation that LocalToWorld puts there. With
    /// a transform turned 90 degrees about the up axis, a local turn of 30 about it becomes 120 in
    /// world space, and this gives 30 again.
    /// </summary>
    public static Quaternion WorldToLocal(this Transform transform, Quaternion rotation) =>
        Quaternion.Inverse(transform.Rotation) * rotation;

    public static Vector3 ParentTransformPoint(this Transform? transform, Vector3 point) =>
        HasParent(transform, out var parent) ? parent.TransformPoint(point) : point;
    public static Vector3 ParentTransformVector(this Transform? transform, Vector3 vector) =>
        HasParent(transform, out var parent) ? parent.TransformVector(vector) : vector;
    public static Vector3 ParentTransformDirection(this Transform? transform, Vector3 direction) =>
        HasParent(transform, out var parent) ? parent.TransformDirection(direction) : direction;
    public static Vector3 ParentInverseTransformPoint(this Transform? transform, Vector3 point) =>
        HasParent(transform, out var parent) ? parent.InverseTransformPoint(point) : point;
    public static Vector3 ParentInverseTransformVector(this Transform? transform, Vector3 vector) =>
        HasParent(transform, out var parent) ? parent.InverseTransformVector(vector) : vector;
    public static Vector3 ParentInverseTransformDirection(this Transform? transform, Vector3 direction) =>
        HasParent(transform, out var parent) ? parent.InverseTransformDirection(direction) : direction;

    public static Quaternion ParentRotation(this Transform? transform) =>
        HasParent(transform, out var parent) ? parent.Rotation : Quaternion.Identity;
    public static Quaternion ParentTransformRotation(this Transform? transform, Quaternion rotation) =>
        transform.ParentRotation() * rotation;
    public static Quaternion InverseParentTransformRotation(this Transform? transform, Quaternion rotation) =>
        Quaternion.Inverse(transform.ParentRotation()) * rotation;

    /// <summary>Returns the names from the root to the object, such as "Root/Mid/Leaf".</summary>
    public static string GetPath(this Transform? transform)
    {
        // Gives a text even for a missing object, so the result can go straight into a message.
        if (!transform.Exists()) return "Null";
        var path = transform.Name;
        // Walks upwards and puts each name in front: "Leaf", "Mid/Leaf", "Root/Mid/Leaf".
        // Ancestors with an empty name are left out, so an unnamed middle object gives "Root/Leaf"
        // without a double slash.
        for (var above = transform.Parent; above is not null; above = above.Parent)
            if (above.Name.Length > 0) path = $"{above.Name}/{path}";
        return path;
    }

    /// <summary>
    /// On true, the parent isn't null, which the attribute tells the compiler, so callers use it
    /// without another test.
    /// </summary>
    private static bool HasParent(Transform? transform, [NotNullWhen(true)] out Transform? parent)
    {
        parent = transform.Exists() ? transform.Parent : null;
        return parent is not null;
    }
}
