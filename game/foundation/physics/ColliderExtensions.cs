using System;
using System.Collections.Generic;
using Engine;

/// <summary>
/// Tests whether a collider or object would overlap anything at another position. By default, all layers are tested that collide with the
/// collider's own.
/// </summary>
public static partial class ColliderExtensions
{
    private static readonly Color SphereColor = new(0f, 1f, 0f);
    private static readonly Color CapsuleColor = new(1f, 0.92156863f, 0.015686275f);
    private static readonly Color BoxColor = new(1f, 0f, 0f);
    private static readonly Color BoundsColor = new(0f, 0f, 1f);

    private static readonly List<Collider> ColliderBuffer = [];

    public static bool Check(this SceneObject sceneObject) => sceneObject.Check(sceneObject.Transform.Position);

    public static bool Check(this SceneObject sceneObject, Vector3 position, int? layers = null,
        TriggerRule triggers = TriggerRule.Global) =>
        sceneObject.Check(position, sceneObject.Transform.Rotation, layers, triggers);

    /// <summary>
    /// Returns whether the object doesn't fit at a position, because all colliders of the object and its children would overlap something
    /// there. A single free collider is enough for the object to fit.
    /// </summary>
    public static bool Check(this SceneObject sceneObject, Vector3 position, Quaternion orientation, int? layers = null,
        TriggerRule triggers = TriggerRule.Global, bool includeInactive = true)
    {
        var origin = sceneObject.Transform.Position;
        sceneObject.GetAllInChildren(ColliderBuffer, includeInactive);
        var overlaps = true;
        for (var i = 0; i < ColliderBuffer.Count && overlaps; i++)
        {
            var collider = ColliderBuffer[i];
            if (triggers == TriggerRule.Ignore && collider.IsTrigger) continue;
            overlaps = collider.Check(position + orientation * (collider.Transform.Position - origin), orientation, layers, triggers);
        }

        ColliderBuffer.Clear();
        return overlaps;
    }

    /// <summary>Returns whether the collider overlaps anything where it is.</summary>
    public static bool Check(this Collider collider, int? layers = null) =>
        collider.Check(collider.Transform.Position, Quaternion.Identity, layers);
    public static bool Check(this Collider collider, Vector3 position) => collider.Check(position, Quaternion.Identity);

    /// <summary>
    /// Returns whether the collider would overlap anything at the given position, if it were also rotated by the given orientation.
    /// Colliders other than spheres, capsules and boxes are tested at their current position instead.
    /// </summary>
    public static bool Check(this Collider collider, Vector3 position, Quaternion orientation, int? layers = null,
        TriggerRule triggers = TriggerRule.Global)
    {
        var turned = orientation * collider.Transform.Rotation;
        return collider switch
        {
            SphereCollider sphere => sphere.Check(position, turned, layers, triggers),
            CapsuleCollider capsule => capsule.Check(position, turned, layers, triggers),
            BoxCollider box => box.Check(position, turned, layers, triggers),
            _ => collider.Bounds.Check(layers ?? MaskOf(collider), triggers),
        };
    }

    public static bool Check(this SphereCollider sphere) => sphere.Check(sphere.Transform.Position);
    public static bool Check(this SphereCollider sphere, Vector3 position) => sphere.Check(position, sphere.Transform.Rotation);

    public static bool Check(this SphereCollider sphere, Vector3 position, Quaternion orientation, int? layers = null,
        TriggerRule triggers = TriggerRule.Global)
    {
        var center = position + orientation * sphere.Center;
        var radius = sphere.Radius * MathF.Max(0f, sphere.Transform.WorldScale.Largest());
        DebugUtility.DrawSphere(center, radius, orientation, SphereColor, 1f);
        return Physics.CheckSphere(center, radius, layers ?? MaskOf(sphere), triggers);
    }

    public static bool Check(this CapsuleCollider capsule) => capsule.Check(capsule.Transform.Position);
    public static bool Check(this CapsuleCollider capsule, Vector3 position) => capsule.Check(position, capsule.Transform.Rotation);

    public static bool Check(this CapsuleCollider capsule, Vector3 position, Quaternion orientation, int? layers = null,
        TriggerRule triggers = TriggerRule.Global)
    {
        DebugUtility.DrawCapsule(position + orientation * capsule.Center, capsule.Radius, capsule.Height, orientation, CapsuleColor, 1f);
        capsule.GetPoints(position, orientation, out var start, out var end);
        return PhysicsReplacement.CheckCapsule(start, end, capsule.Radius, layers ?? MaskOf(capsule), triggers);
    }

    public static bool Check(this BoxCollider box) => box.Check(box.Transform.Position);
    public static bool Check(this BoxCollider box, Vector3 position) => box.Check(position, box.Transform.Rotation);

    /// <summary>Returns whether the box would overlap anything at a position. The offset of the box's centre isn't rotated.</summary>
    public static bool Check(this BoxCollider box, Vector3 position, Quaternion orientation, int? layers = null,
        TriggerRule triggers = TriggerRule.Global)
    {
        var halfExtents = PhysicsReplacement.HalfExtentsFromBoxCollider(box);
        DebugUtility.DrawBox(position + box.Center, halfExtents, orientation, BoxColor, 10f);
        return PhysicsReplacement.CheckBox(position + box.Center, halfExtents, orientation, layers ?? MaskOf(box), triggers);
    }

    public static bool Check(this Bounds bounds, int layers, TriggerRule triggers = TriggerRule.Global)
    {
        DebugUtility.DrawBox(bounds.center, bounds.extents, Quaternion.Identity, BoundsColor, 1f);
        return PhysicsReplacement.CheckBox(bounds.center, bounds.extents, Quaternion.Identity, layers, triggers);
    }

    /// <summary>Returns the centres of the capsule's two hemispheres, ignoring the scale of its object.</summary>
    public static void GetPoints(this CapsuleCollider capsule, Vector3 position, Quaternion orientation, out Vector3 start, out Vector3 end)
    {
        var axis = capsule.Direction switch { 0 => Vector3.Right, 2 => Vector3.Forward, _ => Vector3.Up };
        axis *= MathF.Max(capsule.Height * 0.5f - capsule.Radius, 0f);
        start = position + orientation * (capsule.Center + axis);
        end = position + orientation * (capsule.Center - axis);
    }

    private static int MaskOf(Collider collider) => LayerUtility.LayerToMask(collider.Object.Layer);
}
