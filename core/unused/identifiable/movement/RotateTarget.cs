/*
 * Calculates the rotation that an object should take, from a type, an optional target object and a
 * stored rotation. GetWorldRotation combines these, SetWorldRotation solves the same equation for
 * the stored rotation, and GetDestinationRotation adds the axis setting. Every calculation takes
 * the rotating object as its source.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>
/// The target of a rotation: towards another object, equal to its rotation, or a fixed rotation in world space or relative to the rotating
/// object.
/// </summary>
[Serializable]
public abstract class RotateTarget
{
    /// <summary>Whether only the rotation about the vertical axis is used.</summary>
    public bool ignoreXZAxis;

    public Transform? transformTarget;
    public RotateTargetType type;

    public enum RotateTargetType
    {
        LookAtTransform = 0,
        MimicTransform = 1,
        WorldRotation = 2,
        LocalRotation = 3,
    }

    /// <summary>
    /// The meaning depends on type: the world rotation itself, a rotation relative to the source,
    /// or an offset applied on top of the target's rotation or the facing direction.
    /// </summary>
    public abstract Quaternion RotationQuaternion { get; set; }

    public Vector3 TransformPosition => transformTarget.OrNull()?.Position ?? Vector3.Zero;
    public Quaternion TransformRotation => transformTarget.OrNull()?.Rotation ?? default;

    /// <summary>
    /// For the two types with a target, ClampAxis is applied before the offset, so the offset keeps
    /// all its axes. The other types pass the finished rotation through it. If source and target
    /// share a position, the source's rotation is used without it.
    /// </summary>
    public Quaternion GetDestinationRotation(Transform source) => type switch
    {
        RotateTargetType.LocalRotation => ClampAxis(source.Rotation * RotationQuaternion, source),
        RotateTargetType.MimicTransform => RotationQuaternion * ClampAxis(TransformRotation, source),
        RotateTargetType.LookAtTransform => RotationQuaternion * (FindLook(source, out var look) ? ClampAxis(look, source) : look),
        _ => ClampAxis(RotationQuaternion, source),
    };

    /// <summary>Returns the target rotation in world space with all axes.</summary>
    public Quaternion GetWorldRotation(Transform source) => type switch
    {
        RotateTargetType.LocalRotation => source.Rotation * RotationQuaternion,
        RotateTargetType.MimicTransform => RotationQuaternion * TransformRotation,
        RotateTargetType.LookAtTransform => RotationQuaternion * Look(source),
        _ => RotationQuaternion,
    };

    /// <summary>
    /// Each case undoes the multiplication in GetWorldRotation, so the side of the inverse matters.
    /// With a source turned 90 degrees about the vertical axis and a world rotation of 120,
    /// LocalRotation stores 30.
    /// </summary>
    public void SetWorldRotation(Quaternion world, Transform source) => RotationQuaternion = type switch
    {
        RotateTargetType.LocalRotation => Quaternion.Inverse(source.Rotation) * world,
        RotateTargetType.MimicTransform => world * Quaternion.Inverse(TransformRotation),
        RotateTargetType.LookAtTransform => world * Quaternion.Inverse(Look(source)),
        _ => world,
    };

    public Quaternion ClampAxis(Quaternion rotation, Transform source) => UpdateY(rotation, source.Rotation);

    public Quaternion UpdateY(Quaternion rotation, Quaternion sourceRotation)
    {
        // Without the setting GetDestinationRotation gives the same result as GetWorldRotation.
        if (!ignoreXZAxis) return rotation;
        var height = (rotation * Vector3.Forward).y;
        var forward = sourceRotation * Vector3.Forward;
        return Quaternion.LookRotation(new Vector3(forward.x, 0f, forward.z)) * Quaternion.LookRotation(new Vector3(0f, height));
    }

    public void Clear()
    {
        transformTarget = null;
        // A local rotation of identity means the source's own rotation, and this type needs no
        // target.
        type = RotateTargetType.LocalRotation;
        RotationQuaternion = Quaternion.Identity;
    }

    /// <summary>
    /// The other types don't use the target, so it may be missing there.
    /// </summary>
    public string? ErrorCheck(Transform? source) =>
        type is RotateTargetType.LookAtTransform or RotateTargetType.MimicTransform ? TargetProblem.Of(transformTarget, source) : null;

    private Quaternion Look(Transform source)
    {
        FindLook(source, out var look);
        return look;
    }

    /// <summary>Calculates the rotation that faces the target. Returns false if both objects are at the same position.</summary>
    private bool FindLook(Transform source, out Quaternion look)
    {
        var direction = TransformPosition - source.Position;
        var isApart = direction != Vector3.Zero;
        // A zero direction has no heading to look along, so the source keeps its rotation.
        look = isApart ? Quaternion.LookRotation(direction) : source.Rotation;
        return isApart;
    }
}
