/*
 * Holds a position, rotation and scale as one value and carries it from reading a pose to applying
 * it. The factories read a pose in local space, world space or the space of another object,
 * InterpolateTo blends two poses, and the Set overloads write one to a target. Set writes local
 * values, so a pose must be expressed in the space of the target's parent before it is applied.
 */
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

public partial class TransformPingable
{
    public struct TransformInformation(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        public Vector3 position = position;
        public Quaternion rotation = rotation;
        public Vector3 scale = scale;

        /// <summary>
        /// An object that doesn't exist gives position zero, no rotation and scale one. A default
        /// scale would be zero and make the target vanish.
        /// </summary>
        public static TransformInformation CreateFromLocalSpace(Transform? transform) =>
            transform.Exists() ? new(transform.LocalPosition, transform.LocalRotation, transform.LocalScale)
                : new(default, Quaternion.Identity, Vector3.One);

        public static TransformInformation CreateFromWorldSpace(Transform? transform) =>
            transform.Exists() ? new(transform.Position, transform.Rotation, transform.WorldScale)
                : new(default, Quaternion.Identity, Vector3.One);

        /// <summary>Returns the pose relative to another object.</summary>
        public static TransformInformation CreateFromOtherSpace(Transform transform, Transform? targetSpace)
        {
            // Without a parent, local and world values are the same, so the world pose is the
            // right one for an object at the root.
            if (!targetSpace.Exists()) return CreateFromWorldSpace(transform);
            // The scale is divided axis by axis: a world scale of 6 in a space scaled by 2 becomes
            // 3. No axis of the target space may have scale zero.
            Vector3 scale = transform.WorldScale, unit = targetSpace.WorldScale;
            return new(
                targetSpace.InverseTransformPoint(transform.Position),
                Quaternion.Inverse(targetSpace.Rotation) * transform.Rotation,
                new Vector3(scale.x / unit.x, scale.y / unit.y, scale.z / unit.z));
        }

        /// <summary>Interpolates between two poses. The result can lie beyond both, because curves may overshoot.</summary>
        public static TransformInformation InterpolateTo(TransformInformation from, TransformInformation to, float t, ExtendedCurve curve)
        {
            // The blending below must stay unclamped to keep an overshoot: an eased value of 1.1
            // between x = 0 and x = 10 gives 11, where a clamped version would stop at 10.
            var eased = curve.Get(t, Interpolate.Range.Any);
            return new(
                Vector3.LerpUnclamped(from.position, to.position, eased),
                Quaternion.LerpUnclamped(from.rotation, to.rotation, eased),
                Vector3.LerpUnclamped(from.scale, to.scale, eased));
        }

        public readonly void Set(ControlledTransform target, bool force, bool properControlledTransformScaling, bool transformPosition,
            bool transformRotation, bool transformScale)
        {
            // The force flag only chooses between warping and plain assignment of position and
            // rotation. The scale ignores it and needs both of its own flags.
            if (transformPosition && force) target.WarpPositionLocal(position);
            else if (transformPosition) target.LocalPosition = position;
            if (transformRotation && force) target.WarpRotationLocal(rotation);
            else if (transformRotation) target.LocalRotation = rotation;
            if (transformScale && properControlledTransformScaling) target.LocalScale = scale;
        }

        public readonly void Set(Transform target, bool transformPosition, bool transformRotation, bool transformScale)
        {
            if (transformPosition) target.LocalPosition = position;
            if (transformRotation) target.LocalRotation = rotation;
            if (transformScale) target.LocalScale = scale;
        }
    }
}
